namespace Ostra.OutGame.Character;

public sealed class CharacterLimitBreakUpgradeStatusView : CharacterUpgradeStatusView
{
    LimitBreakNumbers? _numbers;
    (int UniqId, int Count) _celebrated;

    LimitBreakNumbers Numbers => _numbers ??= new(_characterStatusView.LevelView, _characterStatusView.ExpView, _characterStatusView.PowerCellView);

    public override void Show(int uniqId, AwakeningCharacterStatus status)
    {
        // The list asks for the numbers again, which are still rising.
        if (_celebrated == (uniqId, status.LimitBreakCount)) return;
        base.Show(uniqId, status);
        Numbers.Rest(status.MaxLevel, status.LimitBreakCount);
        _celebrated = (uniqId, -1);
    }

    public void Preview(AwakeningCharacterStatus status)
    {
        _celebrated.Count = -1;
        Numbers.Preview(status.MaxLevel, status.LimitBreakCount, status.Power);
    }

    public void FixParameter(AwakeningCharacterStatus status)
    {
        var gain = Numbers.Fix(status.MaxLevel, status.LimitBreakCount, status.Power);
        _celebrated.Count = status.LimitBreakCount;
        Node.Run(() => _upgradeThumbCharaView.PlayLimitBreak(gain));
    }
}
