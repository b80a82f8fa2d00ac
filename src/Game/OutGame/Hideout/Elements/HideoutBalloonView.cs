using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>What a courier has to say, above its head.</summary>
public sealed class HideoutBalloonView : Component
{
    const float MoodTime = 2.2f;
    const int Question = 2;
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
        _amount.Value = $"×{item.Amount}";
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
        _animation.Play("Fly", Node.Destroy);
    }
}
