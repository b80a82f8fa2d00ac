namespace Ostra.OutGame.Character;

public sealed class CharacterLimitBreakUpgradeStatusView : CharacterUpgradeStatusView
{
    LimitBreakNumbers? _numbers;

    LimitBreakNumbers Numbers =>
        _numbers ??= new(_characterStatusView.LevelView, _characterStatusView.ExpView, _characterStatusView.PowerCellView);

    public override void Show(int uniqId, AwakeningCharacterStatus status)
    {
        if (Numbers.AreRisingTo(uniqId, status.LimitBreakCount)) return;
        base.Show(uniqId, status);
        Numbers.SetCurrent(uniqId, status.MaxLevel, status.LimitBreakCount);
    }

    public void Preview(AwakeningCharacterStatus status) => Numbers.Preview(status.MaxLevel, status.LimitBreakCount, status.Power);

    public void FixParameter(AwakeningCharacterStatus status)
    {
        var gain = Numbers.Fix(status.MaxLevel, status.LimitBreakCount, status.Power);
        _characterStatusView.ShowExp(status);
        Node.Run(() => _upgradeThumbCharaView.PlayLimitBreak(gain));
    }
}
