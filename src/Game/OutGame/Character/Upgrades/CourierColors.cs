namespace Ostra.OutGame.Character;

static class CourierColors
{
    /// <summary>Rays in the colour of a courier.</summary>
    public static Sprite? Background(PieceColor color) => Assets.Load<Sprite>($"screens/bg-courier-{color.ToString().ToLowerInvariant()}");
}
