/*
 * Shows and hides the parts of the full picture, while the details stay active beneath them.
 * IsVisualShown changes at once, before the animations end.
 */
namespace Ostra.OutGame.Character;

/// <summary>Lays the whole picture of a keepsake over its page.</summary>
public sealed class SupportCardDetailUIControlView : Component
{
    const string Show = "Show", Hide = "Hide";

    [States(Show, Hide)]
    ClipPlayer[] _cardDetailUIList = [], _cardVisualUIList = [];

    public bool IsVisualShown { get; private set; }

    public void Setup()
    {
        foreach (var part in _cardVisualUIList) part.Node.Active = false;
        foreach (var part in _cardDetailUIList) part.Play(Show);
    }

    public void ShowCardVisualUI()
    {
        IsVisualShown = true;
        foreach (var part in _cardVisualUIList)
        {
            part.Node.Active = true;
            part.Play(Show);
        }
    }

    public void ShowCardDetailUI()
    {
        IsVisualShown = false;
        foreach (var part in _cardVisualUIList)
            Node.Run(async () =>
            {
                await part.PlayAsTask(Hide, Node.Life);
                // Uses the flag and not false: if the picture is opened again while Hide still
                // plays, the part stays active.
                part.Node.Active = IsVisualShown;
            });
    }
}
