using Ostra.Stores;

namespace Ostra.OutGame.SkillDeck;

/// <summary>The parts that were in the boxes just opened. A tap tells more about one.</summary>
public sealed class PartsBoxRewardListPopup : ClosePopup
{
    SkillDeckListController _controller = null!;

    /// <summary>Shows the parts from the boxes that were opened since the last call. Returns null if there are none.</summary>
    public static PartsBoxRewardListPopup? OpenLatest()
    {
        var parts = SkillDeckPartsGachaStore.Instance.TakeImmediateResults().Select(result => result.Part).OfType<SkillDeckPart>().ToList();
        if (parts.Count == 0) return null;
        var popup = AppServices.PopupProvider.Provide<PartsBoxRewardListPopup>();
        popup.Setup(parts.ConvertAll(part => new SkillDeckPartCellData(part)));
        return popup;
    }

    public void Setup(IReadOnlyList<SkillDeckPartCellData> parts)
    {
        _controller.Setup(parts, animate: false);
        _controller.OnSelectDefendChattering.Subscribe(cell => AppServices.PopupProvider.Provide<PartsDetailPopup>()
            .Setup(cell.Data, isReadOnly: true)).AddTo(this);
        Setup(useDefaultButtonSE: true);
    }
}
