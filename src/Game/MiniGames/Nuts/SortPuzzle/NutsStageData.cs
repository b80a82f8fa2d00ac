namespace Ostra.Nuts.InGame.SortPuzzle;

/// <summary>A stage of the nut puzzle, from the master data.</summary>
/// <param name="StageNumber">The number that the player sees.</param>
/// <param name="Layout">The colours on each bolt, the lowest first; 0 is none.</param>
/// <param name="HideGimmick">Whether the colours of all but the top nuts are hidden.</param>
/// <param name="ShowTransparentAddContainer">Whether the place for the extra bolt is shown from the start.</param>
public sealed record NutsStageData(
    int StageNumber, IReadOnlyList<int[]> Layout, bool HideGimmick, NutsStagePositionEntity Position,
    IReadOnlyList<ContainerPlacement> Placements, bool ShowTransparentAddContainer)
{
    /// <param name="details">Where the bolts stand, in the order of the layout's rows. The extra bolt comes last.</param>
    public static NutsStageData Create(int stageNumber, bool hideGimmick, IEnumerable<NutsStageContentEntity> contents,
        NutsStagePositionEntity position, IEnumerable<NutsStagePositionDetailEntity> details, bool showTransparentAddContainer)
    {
        var placements = details.Select(ContainerPlacement.FromDetail).OrderBy(placement => placement.IsAddContainer);
        return new(stageNumber, [.. contents.Select(ColorsOf)], hideGimmick, position, [.. placements], showTransparentAddContainer);

        static int[] ColorsOf(NutsStageContentEntity row) =>
            [row.Piece1, row.Piece2, row.Piece3, row.Piece4, row.Piece5, row.Piece6, row.Piece7, row.Piece8];
    }
}

/// <summary>Where a bolt stands, without and with the extra bolt beside it. Angles are degrees.</summary>
public sealed record ContainerPlacement(
    Vector3 Position, Vector3 Rotation, Vector3 AfterAddPosition, Vector3 AfterAddRotation, bool IsAddContainer, int PieceCount,
    ContainerClearType ClearType)
{
    public Vector3 GetPosition(bool afterAdd) => afterAdd ? AfterAddPosition : Position;
    public Vector3 GetRotation(bool afterAdd) => afterAdd ? AfterAddRotation : Rotation;

    public static ContainerPlacement FromDetail(NutsStagePositionDetailEntity row) => new(
        new(row.PositionX, row.PositionY, row.PositionZ), new(row.RotationX, 0, 0),
        new(row.AfterAddPosX, row.AfterAddPosY, row.AfterAddPosZ), new(row.AfterAddRotationX, 0, 0),
        row.IsAddContainer == 1, row.PieceCount, (ContainerClearType)row.ClearType);
}
