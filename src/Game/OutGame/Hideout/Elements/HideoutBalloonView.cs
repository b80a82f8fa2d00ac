using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>The balloon above a courier's head, with a present or a mood.</summary>
public sealed class HideoutBalloonView : Component
{
    const float MoodSeconds = 2.2f;
    const int QuestionEmoteId = 2;
    static readonly Vector2 Middle = new(0, 1.95f), HalfSize = new(1.4f, 1.3f);
    /// <summary>
    /// Half the size of the text in the normal view, in world units, and the fraction of the
    /// screen's width and height that isn't covered by buttons and gauges.
    /// </summary>
    static readonly Vector2 HalfTextSize = new(5.2f, 1.7f), FreeScreenPart = new(.82f, .82f);
    /// <summary>The upper edge of the balloon when it flies away, in world units above this node. The text is above it.</summary>
    const float TopEdge = 4.7f;

    [States("Show", "Fly")]
    ClipPlayer _animation = null!;
    Picture _icon = null!;
    WorldText _amount = null!, _name = null!;
    /// <summary>The pictures of the moods, whose ids begin with 1. Unknown ids show the question mark.</summary>
    Sprite[] _emotes = [];

    public void ShowPresent(ItemAmount item)
    {
        _icon.Sprite = ResourceLoader.LoadItemThumbSprite(item.Type, item.Id);
        _amount.Value = $"×{item.Amount:N0}";
        _name.Value = LocalizedText.Format("hideout-balloon-present", RewardLookup.GetName(item.Type, item.Id));
        _amount.Node.Active = _name.Node.Active = false;
        _animation.Play("Show");
    }

    public bool Covers(Vector2 at)
    {
        var away = Vector2.Abs(at - new Vector2(Place.Position.X, Place.Position.Y) - Middle);
        return away.X <= HalfSize.X && away.Y <= HalfSize.Y;
    }

    /// <param name="sound">Null for none, as when the courier speaks instead.</param>
    public void ShowEmote(int emoteId, string? sound)
    {
        _icon.Sprite = _emotes.ElementAtOrDefault(emoteId - 1) ?? _emotes[QuestionEmoteId - 1];
        _amount.Node.Active = _name.Node.Active = false;
        _animation.Play("Show");
        if (sound is not null) AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + sound);
        Node.Destroy(MoodSeconds);
    }

    /// <summary>Shows what the player has received, and removes the balloon.</summary>
    public void FlyAway()
    {
        _amount.Node.Active = _name.Node.Active = true;
        KeepTextInView();
        _animation.Play("Fly", Node.Destroy);
    }

    /// <summary>Keeps the text on screen, and no larger than in the normal view, even if the courier is at the edge or very close.</summary>
    void KeepTextInView()
    {
        if (Camera.Main is not { } camera) return;
        var scale = Math.Min(1, camera.Size / RoomSettings.Current.MaxPitch);
        var reach = HalfTextSize * scale;
        var away = Place.Position - camera.Place.Position;
        var from = new Vector2(away.X, away.Y + TopEdge + HalfTextSize.Y);
        var at = new Vector2(away.X, away.Y + TopEdge + reach.Y);
        var room = new Vector2(camera.Size * camera.Aspect, camera.Size) * FreeScreenPart - reach;
        _name.Place.LocalPosition += new Vector3(Vector2.Clamp(at, -room, room) - from, 0);
        _name.Place.LocalScale = new(scale);
    }
}
