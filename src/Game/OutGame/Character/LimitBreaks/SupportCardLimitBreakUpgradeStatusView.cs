namespace Ostra.OutGame.Character;

public sealed class SupportCardLimitBreakUpgradeStatusView : SupportCardUpgradeStatusView
{
    LimitBreakNumbers? _numbers;
    (int UniqId, int Count) _celebrated;

    LimitBreakNumbers Numbers => _numbers ??= new(_supportCardStatusView.LevelView, _supportCardStatusView.ExpView, _supportCardStatusView.PowerCellView);

    public override void Show(ThumbnailDto thumbnail, SupportCardStatusDto status)
    {
        // The list asks for the numbers again, which are still rising.
        if (_celebrated == (thumbnail.ItemId, status.LimitBreakCount)) return;
        base.Show(thumbnail, status);
        Numbers.Rest(status.MaxLevel, status.LimitBreakCount);
        _celebrated = (thumbnail.ItemId, -1);
    }

    public void Preview(SupportCardStatusDto status)
    {
        _celebrated.Count = -1;
        Numbers.Preview(status.MaxLevel, status.LimitBreakCount, status.Power);
    }

    public void FixParameter(SupportCardStatusDto status)
    {
        var gain = Numbers.Fix(status.MaxLevel, status.LimitBreakCount, status.Power);
        _celebrated.Count = status.LimitBreakCount;
        Node.Run(() => _upgradeThumbSupportCardView.PlayLimitBreak(gain));
    }
}
