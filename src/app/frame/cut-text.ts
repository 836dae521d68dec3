/** When text is pasted that doesn't fit into a field, returns the field's limit; null if everything fits. */
export function limitOfPaste({ target, clipboardData }: ClipboardEvent): number | null {
  if (!(target instanceof HTMLTextAreaElement || target instanceof HTMLInputElement) || target.maxLength < 0)
    return null;
  const { value, selectionStart, selectionEnd, maxLength } = target;
  const pasted = clipboardData?.getData('text').trimEnd().replaceAll('\r\n', '\n') ?? '';
  const room = maxLength - value.length + (selectionEnd ?? 0) - (selectionStart ?? 0);
  return pasted.length > room ? maxLength : null;
}
