namespace Ostra.Nuts.InGame.SortPuzzle.View;

/// <summary>The beginning of a stage: row by row, from the lowest up, the nuts appear above their bolts and are screwed down.</summary>
static class StageIntro
{
    public static void Prepare(StagePositionView stage)
    {
        foreach (var piece in stage.AllPieces) piece.Node.Active = false;
    }

    public static async Task PlayAsync(StagePositionView stage, CancellationToken token)
    {
        var data = NutParameter.Now;
        await Wait.Seconds(data.PutPieceEffect03StartDelay, token);
        List<Tween> entrances = [];
        for (var row = 0; stage.AllContainers.Any(bolt => bolt.Model.Pieces.Count > row); row++)
        {
            foreach (var bolt in stage.AllContainers.Where(bolt => bolt.Model.Pieces.Count > row))
                entrances.Add(stage[bolt.Model.Pieces[row]].Enter(bolt, row));
            await Wait.Seconds(data.PutPieceEffect03Interval, token);
        }
        await Wait.Until(() => entrances.TrueForAll(entrance => !entrance.IsPlaying), token);
    }
}
