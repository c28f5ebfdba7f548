/** Set when the editor has saved a lead or an opportunity: the next record screen of the CRM reads its record again. */
export const storageKeyFlag_CRMDetailUpdate = 'flagcrmdetailupdate';
/** The id of a lead that has just become an opportunity, as a text: the list of leads opens it and empties the entry. */
export const storageKeyObject_CRMLead_LoadOpportunity = 'objectcrmleadloadopportunity';
