namespace Ostra.InGame.View;

/// <summary>Shows the entrance of a raid boss, with its level.</summary>
public sealed class RaidBossAppearScreenEffectView : BossAppearScreenEffectView
{
    Image _levelImage = null!;
    Node _firstHalf = null!, _secondHalf = null!;

    static EditionBaseEntity? Edition => BoardModel.Instance.CurrentEventMaster;
    protected override string? OwnOpeningSound => Edition?.SeRaidBossBattleStartPath;
    protected override string? OwnLandingSound => Edition?.SeRaidBossAppearPath;

    public void Setup(RaidBossAppearance boss, bool canSkip)
    {
        Setup(boss.CharacterUniqId, isEnemy: true);
        if (boss.Picture.Length > 0) Put(ResourceLoader.LoadCutInSkillImageByKey(boss.Picture), _charaImages);
        PutName(ResourceLoader.LoadCutInRaidNameTextSprite(boss.CharacterUniqId));
        RaidLevelText.Show(_levelImage, BoardModel.Instance.Setup.StageId);
        _levelImage.Node.Active = boss.Level > 0;
        _firstHalf.Active = boss.Half == RaidHalf.FirstHalf;
        _secondHalf.Active = boss.Half == RaidHalf.SecondHalf;
        var voice = RaidInGameModel.Instance.StageRow?.RaidBossAppearVoiceFileName;
        Prepare(voice is { Length: > 1 } ? RaidVoice.PathOf(voice) : "", canSkip);
    }
}
