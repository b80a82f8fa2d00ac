namespace Ostra.InGame.View;

/// <summary>One of the crew after a cleared stage, alive and proud of every new level.</summary>
public sealed class ResultCharacterView : Component
{
    const int PictureSize = 256;

    LevelGaugeView _levelGaugeView = null!;
    RawImage _characterRawImage = null!;
    [States("Show")]
    ClipPlayer _effectBackAnimation = null!, _charaRawImageAnimation = null!;
    Node _effectFrontAnimation = null!;

    public void SetEnable(bool isEnabled) => Node.Active = isEnabled;

    /// <param name="gain">None for somebody who only helped out.</param>
    public void Setup(PartyCharacterModel character, ExpGain? gain, Observable<Unit> levelUpLoopTick)
    {
        var viewer = Film(character.CharacterUniqId);
        _levelGaugeView.Setup(gain ?? new(character.Level, 0, 0, character.LevelCap, []));
        _levelGaugeView.OnStartLevelUpLoopAnim = levelUpLoopTick;
        _levelGaugeView.OnLevelUp.Subscribe(_ =>
        {
            PlayLevelUpEffect();
            viewer?.SDCharacterView?.ChangeSmileHeadSprite();
        }).AddTo(this);
    }

    UIViewer? Film(int characterId)
    {
        if (UIViewer.Create() is not { } viewer) return null;
        viewer.TextureSize = new(PictureSize);
        viewer.SetupEquipmentCostumeOrDefault(characterId);
        viewer.AnimatorView?.Play("Default");
        _characterRawImage.Texture = viewer.ViewTexture;
        return viewer;
    }

    public void UpdateExp()
    {
        if (Node.IsActive) _levelGaugeView.ShowGaugeAnimation();
    }

    public void Skip()
    {
        if (Node.IsActive) _levelGaugeView.Skip();
    }

    void PlayLevelUpEffect()
    {
        _effectBackAnimation.Play("Show");
        // Plays by itself whenever it is switched on.
        _effectFrontAnimation.Active = false;
        _effectFrontAnimation.Active = true;
        _charaRawImageAnimation.Play("Show");
    }
}
