/*
 * Names the category numbers that AnnounceAPI casts from news rows.
 */
namespace Ostra;

public enum AnnounceCategory { Info = 1, Event = 2, Gacha = 3, Bug = 4, ScratchCampaign = 5, LotteryCampaign = 6, Awakening = 7 }
