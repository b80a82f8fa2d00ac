namespace Ostra.OutGame.Story;

public enum StoryCharaCommandType { Show = 0, Animation = 1, Active = 2, Hide = 3 }
public enum StoryCharaPosition { Center = 0, Right = 1, Left = 2, All = 3 }

public enum StoryCharaType
{
    /// <summary>One still picture.</summary>
    Chara = 0,
    /// <summary>A figure with moods.</summary>
    StoryChara = 1,
}

/// <summary>The figures of a story, at three positions. The latest one is in front, and fully lit.</summary>
public sealed class StoryCharaView : Component
{
    const string SpriteTemplate = "Prefab/Chara/Story/ch_sprite";

    Place _rootCenter = null!, _rootRight = null!, _rootLeft = null!;
    ClipPlayer? _rootCenterAnime, _rootRightAnime, _rootLeftAnime;
    Spot[] _spots = [];

    sealed class Spot(Place root, ClipPlayer? animation)
    {
        public Node Root => root.Node;
        public ClipPlayer? Animation => animation;
        public StoryCharaSpriteView? Sprite { get; set; }
        public StoryCharaObjectView? Figure { get; set; }
        public int FigureId { get; set; }

        public void SetLight(bool isActive)
        {
            Sprite?.SetImageActive(isActive);
            Figure?.SetImageActive(isActive);
        }

        public void Clear()
        {
            foreach (var child in Root.Children.ToArray()) child.Destroy();
            Root.Active = false;
            Sprite = null;
            Figure = null;
            FigureId = 0;
        }
    }

    public void Setup()
    {
        _spots = [new(_rootCenter, _rootCenterAnime), new(_rootRight, _rootRightAnime), new(_rootLeft, _rootLeftAnime)];
        foreach (var spot in _spots) spot.Clear();
    }

    public async Task ShowSpriteAsync(StoryCharaPosition position, string resourceId, string suffix, CancellationToken token)
    {
        foreach (var spot in _spots) spot.Sprite?.SetImageActive(false);
        await HideAsync(position, token);
        var template = AppServices.ResourceProvider?.LoadOnScene<Template>(SpriteTemplate, Scenes.Active.Name);
        if (template is null || Enter(template, position) is not var (place, node)) return;
        place.Sprite = node.Get<StoryCharaSpriteView>()!;
        place.Sprite.Setup(ResourceLoader.LoadCharacterRealSprite(resourceId, suffix),
            ResourceLoader.LoadViewSetting<StoryViewSetting>(resourceId));
    }

    public async Task ShowFigureAsync(StoryCharaPosition position, int storyCharacterId, CancellationToken token)
    {
        foreach (var spot in _spots) spot.Figure?.SetImageActive(false);
        if (At(position) is { Figure: { } standing } there && there.FigureId == storyCharacterId)
        {
            standing.SetImageActive(true);
            BringToFront(there);
            return;
        }
        if (At(position)?.Figure is not null) await HideAsync(position, token);
        var template = ResourceLoader.LoadStoryCharacterTemplate(storyCharacterId);
        if (template is null || Enter(template, position) is not var (place, node)) return;
        place.Figure = node.Get<StoryCharaObjectView>()!;
        place.Figure.Setup(ResourceLoader.LoadViewSetting<StoryViewSetting>(ResourceLoader.GetCharacterKey(storyCharacterId)));
        place.FigureId = storyCharacterId;
    }

    public async Task HideAsync(StoryCharaPosition position, CancellationToken token)
    {
        var leaving = position == StoryCharaPosition.All ? _spots : [At(position)!];
        await Task.WhenAll(leaving.Select(spot => LeaveAsync(spot, token)));
    }

    public void ChangeHead(StoryCharaPosition position, string headName)
    {
        foreach (var spot in _spots) spot.Figure?.SetImageActive(false);
        if (At(position) is not { Figure: { } figure } place) return;
        figure.SetHead(headName);
        figure.SetImageActive(true);
        BringToFront(place);
    }

    public void SetCharaActive(StoryCharaPosition position, bool isActive)
    {
        if (At(position) is { } place)
        {
            place.SetLight(isActive);
            BringToFront(place);
        }
        else foreach (var spot in _spots) spot.SetLight(isActive);
    }

    Spot? At(StoryCharaPosition position) => position == StoryCharaPosition.All ? null : _spots[(int)position];

    (Spot, Node)? Enter(Template template, StoryCharaPosition position)
    {
        if (At(position) is not { } place) return null;
        var node = template.Create(place.Root);
        place.Root.Active = true;
        BringToFront(place);
        place.Animation?.Play("Show");
        return (place, node);
    }

    static async Task LeaveAsync(Spot spot, CancellationToken token)
    {
        if (spot is { Root.IsActive: true, Animation: { } animation })
        {
            try
            {
                await animation.PlayAsTask("Hide", token);
            }
            catch (OperationCanceledException) when (spot.Root.IsAlive())
            {
                // The next step doesn't wait for a figure that is leaving.
            }
        }
        if (spot.Root.IsAlive()) spot.Clear();
    }

    static void BringToFront(Spot spot) => spot.Root.Index = spot.Root.Parent!.Children.Count - 1;
}
