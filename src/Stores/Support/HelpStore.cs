using Shared.Utility;

namespace Ostra.Stores;

public sealed record RequestHelpTopAction;
public sealed record RequestHelpDetailAction(int CategoryId);
public sealed record SelectHelpEntryAction(HelpItemDto Entry);
public sealed record OpenHelpEntryAction(int CategoryId, int HelpId);
/// <param name="AttachData">Whether to upload the player's data for support.</param>
public sealed record SendInquiryAction(InquiryKind Kind, bool AttachData) : IAsyncAction;

/// <summary>The game's help: topics, the texts of one, and the way to support.</summary>
public sealed class HelpStore : LazySingleton<HelpStore>, IStore
{
    public Signal<IReadOnlyList<HelpTopicDto>> OnTopList { get; } = new();
    public Signal<IReadOnlyList<HelpItemDto>> OnDetailList { get; } = new();
    public Signal<HelpItemDto> OnSelectedEntry { get; } = new();

    /// <summary>Null if the entry doesn't exist.</summary>
    public Signal<HelpItemDto?> OnOpenedEntry { get; } = new();

    public void RegisterActions(EventBus bus)
    {
        bus.Register<RequestHelpTopAction>(_ => OnTopList.Publish(BuildTopList()));
        bus.Register<RequestHelpDetailAction>(action => OnDetailList.Publish(BuildDetailList(action.CategoryId)));
        bus.Register<SelectHelpEntryAction>(action => OnSelectedEntry.Publish(action.Entry));
        bus.Register<OpenHelpEntryAction>(action => OnOpenedEntry.Publish(FindEntry(action.CategoryId, action.HelpId)));
        bus.RegisterAsync<SendInquiryAction>(OnSendInquiryAsync);
    }

    /// <summary>Returns the topics. The last one leads to support.</summary>
    public static List<HelpTopicDto> BuildTopList()
    {
        var topics = HelpAPI.GetAvailableHelps();
        return [.. topics.Select(topic => new HelpTopicDto(topic.HelpId, topic.Title)),
            new(topics.Count + 1, LocalizedText.Get("help-store-top-title"))];
    }

    /// <summary>Returns the topic itself, followed by its texts.</summary>
    public static List<HelpItemDto> BuildDetailList(int categoryId)
    {
        var title = HelpAPI.GetHelpTitle(categoryId);
        return [new(categoryId, title),
            .. HelpAPI.GetHelpPages(categoryId)
                .Select(page => new HelpItemDto(categoryId, page.HelpDetailId, title, page.Title, page.Description, page.Image))];
    }

    public static HelpItemDto? FindEntry(int categoryId, int helpId) =>
        BuildDetailList(categoryId).Find(entry => entry.HelpDetailId == helpId);

    static Task OnSendInquiryAsync(SendInquiryAction action, CancellationToken cancellation) =>
        SupportInquiry.SendAsync(action.Kind, action.AttachData, cancellation);
}
