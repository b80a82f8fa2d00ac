namespace Ostra.InGame.View;

/// <summary>One courier of the party after a cleared stage, as a moving figure that smiles at every new level.</summary>
public sealed class ResultCharacterView : Component
{
    LevelGaugeView _levelGaugeView = null!;
    RawImage _characterRawImage = null!;
    [States("Show")]
    ClipPlayer _effectBackAnimation = null!, _charaRawImageAnimation = null!;
    Node _effectFrontAnimation = null!;

    public void SetEnable(bool isEnabled) => Node.Active = isEnabled;

    /// <param name="gain">Null if the courier only helped out and gains nothing.</param>
    public void Setup(PartyCharacterModel character, ExpGain? gain, Observable<Unit> levelUpLoopTick)
    {
        var viewer = CreateViewer(character.CharacterUniqId);
        _levelGaugeView.Setup(gain ?? new(character.Level, 0, 0, character.LevelCap, []));
        _levelGaugeView.OnStartLevelUpLoopAnim = levelUpLoopTick;
        _levelGaugeView.OnLevelUp.Subscribe(_ =>
        {
            PlayLevelUpEffect();
            viewer?.SDCharacterView?.ChangeSmileHeadSprite();
        }).AddTo(this);
    }

    UIViewer? CreateViewer(int characterId)
    {
        if (UIViewer.Create() is not { } viewer) return null;
        viewer.FitTextureTo(_characterRawImage);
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
        // This effect plays whenever it becomes active.
        _effectFrontAnimation.Active = false;
        _effectFrontAnimation.Active = true;
        _charaRawImageAnimation.Play("Show");
    }
}
