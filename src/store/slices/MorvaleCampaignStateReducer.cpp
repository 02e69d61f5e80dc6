/*
 * Defines the store's getter and the factory function for the campaign slice.
 */
#include "store/slices/MorvaleCampaignStateReducer.h"

SLICE(MorvaleCampaignStateReducer, GetMorvaleCampaign);
