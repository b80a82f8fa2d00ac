/*
 * Tells whether a campaign is meant for a certain player: that is so if master data has a row for
 * this pair of campaign and user id.
 */
namespace Ostra;

/// <summary>Campaigns for chosen players.</summary>
public static class CampaignAPI
{
    static readonly MasterIndex<CampaignUsersEntity, (int Campaign, string User)> Targets = new(row => (row.CampaignId, row.UserId));

    public static IReadOnlyList<CampaignUsersEntity> GetCampaignTargetEntities() =>
        DataContainers.Instance.Outgame.CampaignUsersList.OrEmpty();
    public static bool IsCampaignTarget(int campaignId, string userId) =>
        Targets.Find(DataContainers.Instance.Outgame.CampaignUsersList, (campaignId, userId)) is not null;
}
