using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>The cut-in of two couriers whose skills are combined. The second one comes in below, with a voice of their own.</summary>
public sealed class TwoCharactersCutInView : SkillCutInView
{
    const float SecondVoiceDelay = .6f;

    List<Image> _secondCharaImages = [], _secondTextImages = [];
    List<ColorImage> _secondColorImages = [];
    int _secondCharacterId;

    protected override string OpeningSound => SoundCatalogue.Se.PuzzleSkillOtherChara;

    public override void Setup(int characterId, int partnerId)
    {
        _secondCharacterId = partnerId;
        Put(LoadCharacterSprite(partnerId), _secondCharaImages);
        PutName(partnerId, _secondTextImages);
        var color = (PieceColor)(CharacterMasterAPI.GetCharacterBattleEntity(partnerId)?.PieceColor ?? (int)PieceColor.Blue);
        foreach (var image in _secondColorImages) image.Show(color);
        if (LoadViewSetting(partnerId) is { } setting) PutInPlace(_secondCharaImages, setting.TwoPersonLower);
        Setup(characterId, isEnemy: false);
    }

    public override Task Show()
    {
        // Run this on the parent, because in a raid this view is already gone by then.
        Later.Call(SecondVoiceDelay, () => PlayVoice(_secondCharacterId, SoundCatalogue.Group.Voice.Voice2), Node.Parent);
        return base.Show();
    }

    protected override void ApplyViewSetting(CutInViewSetting setting) => PutInPlace(_charaImages, setting.TwoPersonUpper);
}
