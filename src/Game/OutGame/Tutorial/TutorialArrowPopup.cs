/*
 * Guides the player to one button by placing a tappable copy of it above a dark panel, with an
 * arrow beside it. Setup copies the target, finds its place through the cameras of both canvases
 * and aims the arrow; SetupDelay does the same after a wait. A tap on the copy hides the popup and
 * then runs the caller's action, which has to do all that the tap is meant to do.
 */
namespace Ostra.OutGame.Tutorial;

/// <summary>
/// Darkens the screen and points at the one thing to tap now. What lies above the darkness is a copy: the thing itself stays where
/// it is, in whatever scene.
/// </summary>
public sealed class TutorialArrowPopup : BasePopup
{
    Image _blockPanelImage = null!;
    Node _root = null!;
    Box _arrow = null!;
    [States("Up", "Down", "Left", "Right")]
    ClipPlayer _arrowAnime = null!;
    ArrowDirection _direction;

    public override IButtonInput YesButtonInput => ButtonInputs.Empty;
    public override IButtonInput CloseButtonInput => ButtonInputs.Empty;

    /// <param name="distance">From the edge of the thing to the arrow.</param>
    public void Setup(Node target, Action tapped, ArrowDirection direction, float distance)
    {
        _direction = direction;
        PlaceCopy(target, tapped, distance);
        _transition.Play("Show");
    }

    /// <summary>The screen is blocked at once, and dark after this time.</summary>
    public async Task SetupDelay(Node target, Action tapped, ArrowDirection direction, float distance, int milliseconds)
    {
        var color = _blockPanelImage.Color;
        // Only the alpha goes to 0, so the panel is there but can't be seen. The full colour is
        // kept and put back after the wait.
        _blockPanelImage.Color = color.WithAlpha(0);
        _arrow.Node.Active = false;
        await Wait.Seconds(milliseconds / 1000f, Node.Life);
        _blockPanelImage.Color = color;
        // The target may have been destroyed during the wait. Then there is nothing to copy, and
        // hiding lifts the block.
        if (target.IsAlive()) Setup(target, tapped, direction, distance);
        else Hide();
    }

    public override void Hide() => HideImmediately();

    public void SetActiveModalWindow(bool isActive)
    {
        _root.Active = _arrow.Node.Active = isActive;
        if (isActive) PlayArrow();
    }

    void PlaceCopy(Node target, Action tapped, float distance)
    {
        var from = target.Above<Canvas>()?.Camera ?? Camera.Main!;
        var to = Node.Above<Canvas>()!.Camera!;
        var box = target.MakeBox();
        var corners = box.Corners().Select(corner => from.ToScreen(corner)).ToArray();
        // Corners 0 and 2 lie opposite each other, so half their sum is the centre, whatever pivot
        // the target has.
        var middle = (corners[0] + corners[2]) / 2;
        var copy = target.Copy(_root);
        copy.SetLayer(_root.Layer);
        copy.Active = true;
        var its = copy.MakeBox();
        (its.AnchorMin, its.AnchorMax, its.Pivot) = (new(.5f), new(.5f), new(.5f));
        its.Size = box.Size;
        // The target's camera has turned the centre into a screen point, and this popup's camera
        // turns it back into a position here, so both canvases may use different cameras.
        copy.Place.Position = to.ToWorld(middle);

        // From the centre to the arrow. For a box 200 wide and 80 high and a distance of 20, Up
        // gives 20 + 40 = 60 and Left 20 + 100 = 120. The arrow stands opposite to where it
        // points: Up puts it below, Left to the right.
        var way = distance + (_direction is ArrowDirection.Up or ArrowDirection.Down ? box.Size.Y : box.Size.X) / 2;
        _arrow.Anchored = its.Anchored + _direction switch
        {
            ArrowDirection.Up => new Vector2(0, -way),
            ArrowDirection.Down => new(0, way),
            ArrowDirection.Left => new(way, 0),
            _ => new(-way, 0),
        };
        _arrow.Node.Active = true;
        PlayArrow();
        copy.Below<CommonButton>(inactive: true)?.OnClickOnce.Subscribe(_ =>
        {
            Hide();
            tapped();
        }).AddTo(this);
    }

    /// <summary>
    /// The name of the direction is the name of the clip, so the enum's names and the states above
    /// have to agree.
    /// </summary>
    void PlayArrow() => _arrowAnime.Play($"{_direction}");
}
