namespace Ostra.OutGame.Character;

static class CourierColors
{
    /// <summary>Returns the background image in a courier's colour.</summary>
    public static Sprite? Background(PieceColor color) => Assets.Load<Sprite>($"screens/bg-courier-{color.ToString().ToLowerInvariant()}");
}
