namespace Ostra.InGame.View;

/// <summary>The cut-in of a courier before a skill, with the skill's name. In a raid, there is only time for the voice.</summary>
public class SkillCutInView : StandCharacterScreenEffectView, ISkillCutIn
{
    List<Image> _textImages = [];
    List<ColorImage> _colorImages = [];

    public virtual void Setup(int characterId, int partnerId) => Setup(characterId, isEnemy: false);

    public override void Setup(int characterId, bool isEnemy)
    {
        PutName(characterId, _textImages);
        var color = (PieceColor)(CharacterMasterAPI.GetCharacterBattleEntity(characterId)?.PieceColor ?? (int)PieceColor.Red);
        foreach (var image in _colorImages) image.Show(color);
        base.Setup(characterId, isEnemy);
    }

    public override Task Show()
    {
        PlayVoice();
        if (Node.Scene.Name != SceneNames.RaidInGame) return base.Show();
        Finish();
        return Task.CompletedTask;
    }

    protected void PutName(int characterId, List<Image> images)
    {
        foreach (var image in images) PaintedName.Show(image, LoadTextSprite(characterId), SkillNameOf(characterId));
    }

    protected override Sprite? LoadCharacterSprite(int characterId) => ResourceLoader.LoadCutInLookSkillImage(characterId);
    protected virtual Sprite? LoadTextSprite(int characterId) => ResourceLoader.LoadCutInSkillText(characterId);

    /// <summary>Returns the name of the courier's skill. Awakened couriers have another one.</summary>
    protected virtual string SkillNameOf(int characterId)
    {
        if (CharacterMasterAPI.GetCharacterBattleEntity(characterId) is not { } battler) return "";
        var character = CharacterMasterAPI.GetCharacterEntity(characterId);
        var awakening = CharacterAPI.Find(characterId)?.AwakeningStatus ?? 0;
        return CharacterMasterAPI.GetSkillSet(character, battler, awakening).SkillName;
    }
}
