namespace Ostra.OutGame.Stage;

/// <summary>A stage of a marathon. Couriers with a bonus make more of every score.</summary>
public sealed class MarathonStageDetailPopup : LevelStageDetailPopup
{
    Node _scoreDamageBonusParent = null!;
    Text _scoreDamageBonusText = null!;

    protected override void OnCouriersChanged(IReadOnlyList<int> couriers)
    {
        var percent = EventBonusCalculator.ToPercent(EventBonusCalculator.RateOf(EventKind.Marathon, Stage.EventId, couriers));
        _scoreDamageBonusParent.Active = percent > 0;
        _scoreDamageBonusText.Value = TextFormat.Percent($"+{percent}");
    }
}
