/*
 * Shows a gauge for each of the five colours and opens a popup with the details of the tapped one.
 * GroupLevelStore delivers the levels to Show, which keeps them in _levels for OpenDetails. The
 * group buttons are bound on the first delivery, so a tap cannot arrive before there are levels to
 * show.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>The levels of the groups. Couriers of the same colour form a group.</summary>
public sealed class GroupLevelUIView : SimpleViewBase
{
    CommonButton _redGroupButton = null!, _blueGroupButton = null!, _yellowGroupButton = null!, _greenGroupButton = null!;
    CommonButton _purpleGroupButton = null!, _backButton = null!;
    GroupLevelGaugeView _redGroupLevelGaugeView = null!, _blueGroupLevelGaugeView = null!, _greenGroupLevelGaugeView = null!;
    GroupLevelGaugeView _yellowGroupLevelGaugeView = null!, _purpleGroupLevelGaugeView = null!;
    CharacterTopAnimationView _animeView = null!;
    /// <summary>
    /// Null until the first delivery, which is also how Show recognises it.
    /// </summary>
    IReadOnlyDictionary<PieceColor, GroupLevelDTO>? _levels;

    (PieceColor Color, CommonButton Button, GroupLevelGaugeView Gauge)[] Groups =>
    [
        (PieceColor.Red, _redGroupButton, _redGroupLevelGaugeView), (PieceColor.Blue, _blueGroupButton, _blueGroupLevelGaugeView),
        (PieceColor.Green, _greenGroupButton, _greenGroupLevelGaugeView),
        (PieceColor.Yellow, _yellowGroupButton, _yellowGroupLevelGaugeView),
        (PieceColor.Purple, _purpleGroupButton, _purpleGroupLevelGaugeView),
    ];

    public override void Setup()
    {
        _backButton.WhenTapped(() => Node.Run(_animeView.HideGroupLevelUI), SoundCatalogue.Se.Close);
        GroupLevelStore.Instance.OnGroupLevels.Subscribe(Show).AddTo(this);
    }

    void Show(IReadOnlyDictionary<PieceColor, GroupLevelDTO> levels)
    {
        var isFirst = _levels is null;
        _levels = levels;
        // The dictionary must contain all five colours, as a missing one throws here.
        foreach (var (color, _, gauge) in Groups) gauge.Setup(levels[color].GroupLevelGaugeData);
        // Later deliveries just refresh the gauges, without binding the buttons or asking for the
        // tutorial again.
        if (!isFirst) return;
        foreach (var (color, button, _) in Groups) button.WhenTapped(() => OpenDetails(color));
        EventBus.Instance.Publish(new ShowTutorialAction(TutorialType.GroupLevel));
    }

    /// <summary>
    /// Reads _levels at the time of the tap, so the popup gets the latest delivery.
    /// </summary>
    void OpenDetails(PieceColor color) =>
        AppServices.PopupProvider.Provide<GroupLevelDetailPopup>().Setup(_levels![color], color);
}
