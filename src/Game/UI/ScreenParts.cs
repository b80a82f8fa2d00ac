namespace Ostra.UI;

/// <summary>Parts of a screen that come and go, with the clips "Show" and "Hide".</summary>
public static class ScreenParts
{
    const string Show = "Show", Hide = "Hide";

    /// <summary>Shows or hides a part. One that is visible already stays as it is.</summary>
    public static void ShowPart(this ClipPlayer part, bool isShown)
    {
        if (isShown)
        {
            if (part.Node.Active && part.Current == Show) return;
            part.Node.Active = true;
            part.Play(Show);
        }
        else if (part.Node.IsActive) part.Node.Run(() => Leave(part));
        else part.Node.Active = false;
    }

    static async Task Leave(ClipPlayer part)
    {
        part.Play(Hide);
        await Wait.Until(() => !part.IsPlaying(Hide) || part[Hide] is not { Progress: < 1 }, part.Node.Life);
        // The part may have been shown again meanwhile.
        if (part.Current == Hide) part.Node.Active = false;
    }
}
