/*
 * Turns each ZV_CRPActivity sample into an activity row that keeps the sample's id, author, state
 * and age.
 */
import { type Area } from '../../../area';
import { memberships } from '../../reports/reference-programme/points';
import { samplesOf, summaryOf } from '../samples';

/** The activities behind the sample requests of the reference programme: a rescue, and two incentives. */
export const area: Area = {
  adds: {
    // The sample with nth 0 becomes CRP-901 with a quantity of 15 and its own activity type; later
    // ones share another type and have no quantity. Every author needs an entry in memberships,
    // because reading ZV_CRP_ID from a missing one throws.
    ZV_CRPActivity: ({ daysAgo }) =>
      samplesOf('ZV_CRPActivity').map((sample) => ({
        ZV_CRPActivity_ID: sample.id,
        DocumentNo: `CRP-${901 + sample.nth}`,
        DateDoc: daysAgo(sample.age, 9),
        Created: daysAgo(sample.age, 9),
        Description: summaryOf(sample),
        DetailInfo: summaryOf(sample),
        DocStatus: sample.state,
        ZV_CRPActivityType_ID: sample.nth ? 1000601 : 1000604,
        ZV_CRP_ID: memberships.find(({ Keeper_ID }) => Keeper_ID === sample.author)!['ZV_CRP_ID'],
        SalesRep_ID: sample.author,
        AD_User_ID: sample.author,
        Qty: sample.nth ? null : 15,
        IsActive: true,
      })),
  },
};
