/** Menu entries of the request screens. A link to a screen is only shown if the user has its entry. */
export const requestPages = {
  create: { menuUU: 'd27e8958-dbd6-4a6f-89c2-6b6e1ce7fe14', icon: 'fas fa-plus' },
  display: { menuUU: '6cbb501f-1c9e-4d8c-867f-9883b5afbb73', icon: 'fas fa-search' },
  change: { menuUU: '1148ac7b-0f97-4b74-a283-125da068aed0', icon: 'fas fa-pencil-alt' },
};
