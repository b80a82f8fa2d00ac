namespace Ostra.OutGame.Character;

public sealed class SupportCardLimitBreakUpgradeStatusView : SupportCardUpgradeStatusView
{
    LimitBreakNumbers? _numbers;

    LimitBreakNumbers Numbers =>
        _numbers ??= new(_supportCardStatusView.LevelView, _supportCardStatusView.ExpView, _supportCardStatusView.PowerCellView);

    public override void Show(ThumbnailDto thumbnail, SupportCardStatusDto status)
    {
        if (Numbers.AreRisingTo(thumbnail.ItemId, status.LimitBreakCount)) return;
        base.Show(thumbnail, status);
        Numbers.SetCurrent(thumbnail.ItemId, status.MaxLevel, status.LimitBreakCount);
    }

    public void Preview(SupportCardStatusDto status) => Numbers.Preview(status.MaxLevel, status.LimitBreakCount, status.Power);

    public void FixParameter(SupportCardStatusDto status)
    {
        var gain = Numbers.Fix(status.MaxLevel, status.LimitBreakCount, status.Power);
        _supportCardStatusView.ShowExp(status);
        Node.Run(() => _upgradeThumbSupportCardView.PlayLimitBreak(gain));
    }
}
