namespace Ostra.InGame.View;

/// <summary>The stage is cleared, and one of the party's couriers says so.</summary>
public sealed class SuccessTextScreenEffectView : StandCharacterScreenEffectView
{
    const string WhiteScreen = "Prefab/Common/Screen/Screen_White";

    protected override Sprite? LoadCharacterSprite(int characterId) =>
        ResourceLoader.LoadCharacterRealSprite(characterId, look: true, ResourceLoader.Smiling) ?? ResourceLoader.LoadCutInLookSkillImage(characterId);
    protected override string GetSettingKey(int characterId) => ResourceLoader.GetCharacterCostumeTypeKey(characterId);
    protected override void ApplyViewSetting(CutInViewSetting setting) => PutInPlace(_charaImages, setting.SuccessPerson);

    /// <summary>Called by the clip. Without a move bonus, the result comes next, and the screen turns white before it.</summary>
    void ShowWhiteScreen()
    {
        var board = BoardModel.Instance;
        var hasMoveBonus = board.RemainingMoves.Value > 0
            || board.Pieces.Any(piece => InGameConst.MoveBonusPieceTypes.Contains(piece.Type) && !piece.HasStatuses);
        if (hasMoveBonus) return;
        ResourceLoader.LoadTemplate(WhiteScreen)?.Create(Node.Parent).Get<ClipPlayer>()?.Play("Show");
    }
}
