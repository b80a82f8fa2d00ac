using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>What a courier has to say, above its head.</summary>
public sealed class HideoutBalloonView : Component
{
    const float MoodTime = 2.2f;
    const int Question = 2;
    /// <summary>Half of the words, as large as they fly.</summary>
    const float WordsReach = 5.2f;
    static readonly Vector2 Middle = new(0, 1.95f), HalfSize = new(1.4f, 1.3f);

    [States("Show", "Fly")]
    ClipPlayer _animation = null!;
    Picture _icon = null!;
    WorldText _amount = null!, _name = null!;
    /// <summary>By their number, from 1 on. Any other says the same as a question.</summary>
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

    /// <param name="sound">None when the courier speaks.</param>
    public void ShowEmote(int emoteId, string? sound)
    {
        _icon.Sprite = _emotes.ElementAtOrDefault(emoteId - 1) ?? _emotes[Question - 1];
        _amount.Node.Active = _name.Node.Active = false;
        _animation.Play("Show");
        if (sound is not null) AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + sound);
        Node.Destroy(MoodTime);
    }

    /// <summary>The player has it now, and reads what it is.</summary>
    public void FlyAway()
    {
        _amount.Node.Active = _name.Node.Active = true;
        KeepWordsInView();
        _animation.Play("Fly", Node.Destroy);
    }

    /// <summary>The giver may stand at the edge of the screen.</summary>
    void KeepWordsInView()
    {
        if (Camera.Main is not { } eye) return;
        var (at, way) = (Place.Position.X - eye.Place.Position.X, Math.Max(0, eye.Size * eye.Aspect - WordsReach));
        _name.Place.LocalPosition += new Vector3(Math.Clamp(at, -way, way) - at, 0, 0);
    }
}
