namespace Ostra.OutGame.Stage;

/// <summary>A battle on the way of a night ride.</summary>
public sealed class IdleStageDetailPopup : LevelStageDetailPopup
{
    protected override string SourceScene => SceneNames.IdleEventTop;
}
