using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>This part: presents, moods and voices.</summary>
public sealed partial class LayoutElementCharacterView
{
    const string BalloonPath = "Prefab/HideOut/View/HideoutWorldBalloonView";
    static readonly Vector3 BalloonOffset = new(2.625f, 7.1f, 0);

    CharacterPresent? _present;
    HideoutBalloonView? _balloon;

    void WatchPresents()
    {
        // Only the player's own couriers give presents.
        if (HideoutServices.IsAtHome) HideoutRewardStore.Instance.Present.Subscribe(OnPresent).AddTo(this);
    }

    void OnPresent(CharacterPresent? present)
    {
        var before = _present;
        var isFromHere = present is not null && present.Category == Owned.Category && present.ResourceId == ResourceId;
        _present = isFromHere ? present : null;
        if (_isViewMode && _present != before) ShowBalloon();
    }

    void ShowBalloon()
    {
        HideBalloon();
        if (_present is { } present) CreateBalloon().ShowPresent(present.Reward.Item);
    }

    void HideBalloon()
    {
        if (_balloon.IsAlive()) _balloon.Node.Destroy();
        _balloon = null;
    }

    public bool HasPresent => _present is not null;

    /// <summary>Whether the point is on the balloon of the courier's present. A tap there counts as a tap on the courier.</summary>
    public bool OffersPresentAt(Vector2 at) => _present is not null && _balloon.IsAlive() && _balloon.Covers(at);

    HideoutBalloonView CreateBalloon()
    {
        _balloon = Assets.Load<Template>(BalloonPath)!.Create<HideoutBalloonView>(Room.RewardBalloonViewRoot);
        _balloon.Place.Position = Place.Position + BalloonOffset;
        return _balloon;
    }

    /// <summary>The player taps the courier: it hands over its present, or shows its mood.</summary>
    public void OnSelectViewMode()
    {
        if (_present is { } present)
        {
            _present = null;
            Receive(present);
        }
        else if (_balloon.IsAlive()) return;
        else
        {
            HideoutRewardActions.DrawEmote();
            if (HideoutRewardStore.Instance.DrawnEmote.CurrentValue is { } emote)
            {
                var speaks = PlaySelectVoice(emote.EmoteId);
                CreateBalloon().ShowEmote(emote.EmoteId, speaks ? null : emote.SeName);
            }
        }
        PlayTapAnimation();
    }

    void Receive(CharacterPresent present)
    {
        var key = Category == LayoutElementCategory.Chara ? "layout-element-character-view-reward-description"
            : "layout-element-another-costume-view-reward-description";
        try
        {
            HideoutRewardActions.ReceiveReward(present.ToGift(LocalizedText.Format(key, CharacterMasterAPI.GetNames(WearerId))));
            _balloon?.FlyAway();
        }
        catch (Exception failure)
        {
            // The present is offered again another time.
            Log.Exception(failure);
            HideBalloon();
        }
    }

    int WearerId => HideoutMoves.WearerOf(Owned);

    /// <summary>Plays a voice line if the player has this courier's voices. Returns whether it did.</summary>
    bool PlaySelectVoice(int emoteId)
    {
        if (CharacterMasterAPI.GetCharacterEntity(WearerId) is not { } character) return false;
        if (VoicePackAppeal.UnlockedHideoutVoices().All(voice => voice.CharacterId != WearerId)) return false;
        // Voice kind 1 is about the current move, and is only used in everyday clothes. The moods follow, from kind 2.
        var tellsOfMove = Category == LayoutElementCategory.Chara && CurrentActionType() != HideoutActionType.Non;
        HashSet<int> kinds = tellsOfMove ? [1, emoteId + 1] : [emoteId + 1];
        var voices = HideoutVoiceMasterAPI.GetContactVoices(WearerId, kinds);
        if (voices.Length == 0) return false;
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Voice.Voice1,
            ResourceLoader.GetHideoutContactVoicePath(character, voices[Dice.Shared.Range(0, voices.Length)].VoiceId), false);
        return true;
    }
}
