namespace Ostra.InGame.View;

/// <summary>One of the party after a cleared stage. Setting it up gives the courier what the stage has taught.</summary>
public sealed class ResultCharacterView : Component
{
    Image _face = null!;
    ColorImage _frame = null!;
    LevelGaugeView _levelGaugeView = null!;

    public void Setup(PartyCharacterModel character)
    {
        var id = character.CharacterUniqId;
        _frame.Show(character.Color);
        if (ResourceLoader.LoadCharacterCostumeThumbSprite(id, "smile") is { } face) _face.Sprite = face;
        if (CharacterAPI.Find(id) is not { } owned) return;
        var (level, exp) = (owned.Level, owned.Exp);
        if (character.LevelSteps.Count < 2 || CharacterMasterAPI.GetCharacterRarityEntity(character.Rarity) is not { } growth)
        {
            _levelGaugeView.Setup(level, exp, exp, []);
            return;
        }
        var end = Math.Max(exp, character.ExpAfterStage);
        var reached = Math.Clamp(CharacterMasterAPI.GetLevelOfExp(growth, end), level, Math.Max(level, CharacterAPI.GetLevelCap(growth, owned.LimitBreakCount)));
        CharacterAPI.SetLevelAndExp(id, reached, end);
        if (reached > level) ActionLog.Send(ActionLogType.CharaLevelUp, $"{id},{reached}");
        _levelGaugeView.Setup(level, exp, end, character.LevelSteps);
    }

    public void UpdateExp() => _levelGaugeView.ShowGaugeAnimation();
    public void Skip() => _levelGaugeView.Skip();
}
