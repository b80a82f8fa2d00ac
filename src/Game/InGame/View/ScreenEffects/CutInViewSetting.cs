namespace Ostra.InGame.View;

/// <summary>Where a courier stands in the cut-ins, for those whom the usual place does not suit.</summary>
public sealed class CutInViewSetting : BaseViewSetting
{
    public Placement OnePerson { get; set; } = new();
    public Placement TwoPersonUpper { get; set; } = new();
    public Placement TwoPersonLower { get; set; } = new();
    public Placement SuccessPerson { get; set; } = new();

    public sealed class Placement
    {
        public bool IsEnabled { get; set; }
        public Vector3 Position { get; set; }
        public Vector3 Rotation { get; set; }
        public Vector3 Scale { get; set; } = Vector3.One;

        public void Apply(IEnumerable<Image> images)
        {
            if (!IsEnabled) return;
            foreach (var image in images)
            {
                image.Box.Anchored = new(Position.X, Position.Y);
                (image.Place.LocalAngles, image.Place.LocalScale) = (Rotation, Scale);
            }
        }
    }
}
