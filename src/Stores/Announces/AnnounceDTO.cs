namespace Ostra.Stores;

/// <summary>One piece of news, ready to be read.</summary>
/// <param name="GachaAppealItems">The couriers and keepsakes in this news item. The home map presents the couriers that are marked with IsAppeal.</param>
/// <param name="AwakeningAppealItems"><inheritdoc cref="AnnounceDTO" path="/param[@name='GachaAppealItems']"/></param>
/// <param name="OptionText">The prizes that this player has won.</param>
public sealed record AnnounceDTO(int AnnounceId, AnnounceCategory Category, Color CategoryColor, string CategoryText, string Title,
    string TitleImagePath, string Description,
    string DescriptionImagePath, string DestinationName, string DestinationSceneName, string DestinationSceneParam, string DestinationLink,
    string DestinationLinkParam,
    string StartDate, string EndDate, bool IsNew, IReadOnlyList<(CharacterSummaryDto Item, bool IsAppeal)> GachaAppealItems,
    IReadOnlyList<(CharacterSummaryDto Item, bool IsAppeal)> AwakeningAppealItems, string CampaignTitle, string OptionText);
