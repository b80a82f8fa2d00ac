namespace Ostra.UI;

/// <summary>Names of places, skills and bosses are painted in English. In other languages they are written in the painting's place.</summary>
static class PaintedName
{
    /// <param name="painting">With a text below it for the writing.</param>
    /// <param name="painted">Without one the template's own stays.</param>
    public static void Show(Image painting, Sprite? painted, string name)
    {
        if (painted is not null) painting.Sprite = painted;
        if (painting.Node.Below<Text>(inactive: true) is not { } writing) return;
        var isWritten = Tables.Language != Language.English && name.Length > 0;
        (painting.Enabled, writing.Node.Active, writing.Value) = (!isWritten, isWritten, name);
    }

    /// <summary>For names that are part of a larger picture: it has a twin without them, to write on.</summary>
    /// <param name="load">Gets what the twin's path ends with, or nothing.</param>
    public static void ShowOn(Image picture, Func<string, Sprite?> load, string name)
    {
        var writing = picture.Node.Below<Text>(inactive: true);
        var bare = writing is not null && Tables.Language != Language.English && name.Length > 0 ? load("_bare") : null;
        if ((bare ?? load("")) is { } sprite) picture.Sprite = sprite;
        if (writing is not null) (writing.Node.Active, writing.Value) = (bare is not null, name);
    }

    public static void ShowEvent(Image banner, EventKind kind, int eventId) => ShowOn(banner, ending => ResourceLoader.LoadEventBanner(kind, eventId, ending), kind switch
    {
        EventKind.Marathon => MarathonMasterAPI.GetMarathonEntity(eventId)?.Name,
        EventKind.Raid => RaidMasterAPI.GetRaidBase(eventId)?.Name,
        EventKind.Idle => IdleEventAPI.GetEvent(eventId)?.Name,
        _ => null,
    } ?? "");

    /// <param name="emblemId">0 for none.</param>
    public static void ShowEmblem(Image plate, int emblemId)
    {
        plate.Sprite = null;
        ShowOn(plate, ending => ResourceLoader.LoadEmblemSprite(emblemId, ending), emblemId == 0 ? "" : LocalizedText.Get($"emblem-{emblemId}"));
    }
}
