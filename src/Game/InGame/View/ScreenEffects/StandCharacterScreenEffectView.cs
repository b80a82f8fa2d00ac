using Shared.Audio;

namespace Ostra.InGame.View;

/// <summary>A picture of somebody crosses the screen, with their voice. The view destroys itself at the end.</summary>
public abstract class StandCharacterScreenEffectView : ScreenEffectView
{
    protected List<Image> _charaImages = [];
    readonly Subject<Unit> _onEndAnimation = new();

    /// <summary>Emits once, right before the view is destroyed.</summary>
    public Observable<Unit> OnEndAnimation => _onEndAnimation;
    protected int CharacterId { get; private set; }
    protected bool IsEnemy { get; private set; }
    protected virtual string OpeningSound => SoundCatalogue.Se.PuzzleSkillStar2;

    public virtual void Setup(int characterId, bool isEnemy)
    {
        CharacterId = characterId;
        IsEnemy = isEnemy;
        Put(LoadCharacterSprite(characterId), _charaImages);
        if (LoadViewSetting(characterId) is { } setting) ApplyViewSetting(setting);
    }

    public override async Task Show()
    {
        BattleSound.Play("SE", OpeningSound);
        await base.Show();
        Finish();
    }

    protected virtual void Finish()
    {
        _onEndAnimation.OnNext(Unit.Default);
        Node.Destroy();
    }

    protected virtual Sprite? LoadCharacterSprite(int characterId) => ResourceLoader.LoadCutInSkillImage(characterId);

    /// <summary>Returns the key of the settings that place this character's picture.</summary>
    protected virtual string GetSettingKey(int characterId) =>
        IsEnemy ? ResourceLoader.GetCharacterKey(characterId) : ResourceLoader.GetCharacterVoiceKey(characterId);

    protected virtual CutInViewSetting? LoadViewSetting(int characterId)
    {
        var path = $"{InGameAssetPaths.CutInViewSettings}/{GetSettingKey(characterId)}";
        return Assets.Has(path) ? Assets.Load<CutInViewSetting>(path) : null;
    }

    protected virtual void ApplyViewSetting(CutInViewSetting setting) => PutInPlace(_charaImages, setting.OnePerson);

    /// <summary>Places images as the settings say. If they aren't enabled, the template's own placement stays.</summary>
    protected static void PutInPlace(List<Image> images, PicturePlacement placement)
    {
        if (!placement.IsEnabled) return;
        foreach (var image in images)
        {
            image.Box.Anchored = new(placement.Position.X, placement.Position.Y);
            image.Place.LocalAngles = placement.Rotation;
            image.Place.LocalScale = placement.Scale;
        }
    }

    /// <summary>If there is no sprite, the template's own stays.</summary>
    protected static void Put(Sprite? sprite, List<Image> images)
    {
        if (sprite is null) return;
        foreach (var image in images) image.Sprite = sprite;
    }

    protected void PlayVoice() => PlayVoice(CharacterId, SoundCatalogue.Group.Voice.Voice1);

    protected void PlayVoice(int characterId, string group) => BattleSound.Play(group,
        IsEnemy ? $"Audio/Voice/Skill/{ResourceLoader.GetCharacterKey(characterId)}_skill" : ResourceLoader.GetSkillVoicePath(characterId));
}
