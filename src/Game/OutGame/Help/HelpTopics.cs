using Ostra.Stores;

namespace Ostra.OutGame.UI.Popup;

public abstract class HelpTopContentCellView : ScrollableListView.AnimationCellView<HelpTopicDto>;

public sealed class HelpListTopCellView : HelpTopContentCellView
{
    Text _titleText = null!;
    CommonButton _button = null!;
    HelpTopicDto? _topic;

    protected override void OnCreate()
    {
        _button.WhenTapped(() => EventBus.Instance.Publish(new RequestHelpDetailAction(_topic!.HelpId)));
    }

    public override void SetData(HelpTopicDto? topic)
    {
        _topic = topic;
        base.SetData(topic);
        _titleText.Value = topic?.Title ?? "";
    }
}

/// <summary>The last row below the topics: buttons for contacting support.</summary>
public sealed class HelpInquiriesCellView : HelpTopContentCellView
{
    CommonTextButton _purchaseItemButton = null!, _contactUsButton = null!;

    protected override void OnCreate()
    {
        Bind(_purchaseItemButton, InquiryKind.PurchaseItem);
        Bind(_contactUsButton, InquiryKind.Opinion);
    }

    void Bind(CommonButton button, InquiryKind kind) => button.WhenTapped(() => Ask(kind));

    /// <summary>Asks whether to attach the player's data. The mail is started in either case.</summary>
    void Ask(InquiryKind kind)
    {
        var question = Notices.Ask(
            CommonTexts.GetText("confirm_send_contact_us_data_popup_title"), CommonTexts.GetText("confirm_send_contact_us_data_popup_desc"),
            () => Send(attachData: true), LocalizedText.Get("const-button-yes"), LocalizedText.Get("const-button-no"));
        question.CloseButtonInput.OnClickOnce.Subscribe(_ => Send(attachData: false)).AddTo(this);

        void Send(bool attachData) => Node.Run(() => SendAsync(kind, attachData));
    }

    Task SendAsync(InquiryKind kind, bool attachData) =>
        LoadingScreen.Instance.CoverAsync(() => EventBus.Instance.PublishAsync(new SendInquiryAction(kind, attachData), Node.Life));
}

public sealed class HelpListTopController : ScrollableListView.AnimationController<HelpTopicDto, HelpTopContentCellView>
{
    Template _listCellPrefab = null!, _inquiriesCellPrefab = null!;
    float _listCellCellSize = 78, _inquiriesCellSize = 176;

    bool IsInquiry(int index) => index == _data.Count - 1;

    protected override float GetCellViewSize(int dataIndex) => IsInquiry(dataIndex) ? _inquiriesCellSize : _listCellCellSize;

    protected override Engine.Cell GetCellView(int dataIndex, int cellIndex)
    {
        _cellViewPrefab = IsInquiry(dataIndex) ? _inquiriesCellPrefab : _listCellPrefab;
        return base.GetCellView(dataIndex, cellIndex);
    }
}
