using Ostra.OutGame.Event;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Hideout;

/// <summary>Shows a gift for likes. The player taps the parcel open, and can get a second gift for watching a video ad.</summary>
public sealed class SocialReceiveGiftPopup : BasePopup
{
    CommonButton _tapInput = null!, _closeButton = null!, _adButton = null!, _skipAdButton = null!;
    [States("Show", "Loop", "Open", "End")]
    ClipPlayer _stagingAnimation = null!;
    SocialReceiveGiftAudioHandler _audioHandler = null!;
    Image _gradeView = null!, _gradeLight = null!, _itemView = null!;
    Node _confetti = null!;
    /// <summary>The labels of the grades that count as prizes. The grades after them have none.</summary>
    Sprite[] _grades = [];
    /// <summary>The colour of the light for each grade.</summary>
    Color[] _gradeColors = [];
    RawImage _characterView = null!;
    Text _amount = null!, _rewardName = null!, _rewardDescription = null!;
    UIViewer? _viewer;
    Func<CancellationToken, Task<SocialGift?>>? _receiveBonus;
    bool _isFree, _isWatched;

    public override IButtonInput YesButtonInput => _adButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <param name="receiveBonus">Gives the player a second gift after a video ad, and returns it. Null if no second gift is offered.</param>
    public void Setup(SocialGift gift, Func<CancellationToken, Task<SocialGift?>>? receiveBonus)
    {
        _receiveBonus = receiveBonus;
        _audioHandler.Setup(gift);
        _tapInput.SetSeEnabled(false);
        foreach (var button in (ReadOnlySpan<CommonButton>)[_adButton, _skipAdButton]) button.Setup(SoundCatalogue.Se.Root + "se_cm");
        if (receiveBonus is not null) RewardAdButtons.Bind(_adButton, _skipAdButton, this, isFree => _isFree = isFree);
        else _adButton.Node.Active = _skipAdButton.Node.Active = false;
        var grade = (int)gift.Grade;
        var isPrize = (int)gift.Grade < _grades.Length;
        _gradeView.Node.Active = _confetti.Active = isPrize;
        if (isPrize) _gradeView.Sprite = _grades[grade];
        _gradeLight.Color = _gradeColors[grade];
        ShowReward(gift.Reward.Item);
    }

    void ShowReward(ItemAmount reward)
    {
        var id = reward.Id;
        var isCourier = reward.Type == ItemType.Character;
        _characterView.Node.Active = isCourier;
        _itemView.Node.Active = !isCourier;
        if (isCourier)
        {
            _viewer = UIViewer.Create();
            _viewer?.FitTextureTo(_characterView);
            _viewer?.SetupDefaultCostume(id);
            _characterView.Texture = _viewer?.ViewTexture;
        }
        else _itemView.Sprite = ResourceLoader.LoadItemThumbSprite(reward.Type, id);
        _amount.Node.Active = reward.Amount > 1;
        _amount.Value = $"×{reward.Amount:N0}";
        _rewardName.Value = reward.Type switch
        {
            ItemType.Character =>
                CommonTexts.GetText("social_receive_gift_popup_title_for_character",
                    LocalizedText.Get("social-receive-gift-popup-item-name-character-default-value")),
            ItemType.SupportCard =>
                CommonTexts.GetText("social_receive_gift_popup_title_for_support_card",
                    LocalizedText.Get("social-receive-gift-popup-item-name-support-card-default-value")),
            _ => RewardLookup.GetName(reward.Type, id),
        };
        _rewardDescription.Value = RewardLookup.GetDescription(reward.Type, id);
    }

    /// <returns>The second gift; null if the player didn't get one.</returns>
    public async Task<SocialGift?> ShowStaging(CancellationToken cancellation)
    {
        // Hold the first frame, in which the gift is hidden, while the popup fades in.
        _stagingAnimation.Play("Show");
        _stagingAnimation.IsPaused = true;
        PlaySe(SoundCatalogue.Se.Pop);
        await _transition.PlayAsTask("Show", cancellation);
        Sound("se_gift_appear");
        await PlayUntilTapAsync("Show", cancellation);
        _stagingAnimation.Play("Loop");
        await _tapInput.OnClick.FirstAsync(cancellation);
        PlaySe(SoundCatalogue.Se.Select);
        Sound("se_gift_open");
        await PlayUntilTapAsync("Open", cancellation);
        _stagingAnimation.Play("End");
        _tapInput.Node.Active = false;
        var bonus = await ChooseAsync(cancellation);
        PlaySe(SoundCatalogue.Se.Close);
        await _transition.PlayAsTask("Hide", cancellation);
        HideImmediately();
        return bonus;
    }

    /// <summary>Plays an animation to its end, or until the player taps.</summary>
    async Task PlayUntilTapAsync(string state, CancellationToken cancellation)
    {
        var isTapped = false;
        using var tap = _tapInput.OnClick.Take(1).Subscribe(_ => isTapped = true);
        _stagingAnimation.Play(state);
        await Wait.Until(() => isTapped || !_stagingAnimation.IsPlaying(state), cancellation);
        if (!isTapped) return;
        PlaySe(SoundCatalogue.Se.Select);
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Se.Root);
    }

    /// <summary>
    /// Waits until the player closes the popup or receives the second gift. After an unfinished ad they can choose again.
    /// If the gift can't be given after a finished ad, they can try again without another ad.
    /// </summary>
    async Task<SocialGift?> ChooseAsync(CancellationToken cancellation)
    {
        while (true)
        {
            // The hideout may have been left while the ad was open.
            cancellation.ThrowIfCancellationRequested();
            var wantsMore = await Observable.Merge(_closeButton.OnClick.Select(_ => false), _adButton.OnClick.Select(_ => true),
                _skipAdButton.OnClick.Select(_ => true)).FirstAsync(cancellation);
            if (!wantsMore) return null;
            _isWatched = _isWatched || _isFree || await RewardedVideoAd.TryShowAsync(cancellation);
            if (_isWatched && await _receiveBonus!(cancellation) is { } bonus) return bonus;
        }
    }

    static void Sound(string name) => PlaySe(SoundCatalogue.Se.Root + name);

    protected override void OnDestroy()
    {
        if (_viewer.IsAlive()) _viewer!.Node.Destroy();
    }
}

/// <summary>Plays a sound that fits the gift when the parcel opens.</summary>
public sealed class SocialReceiveGiftAudioHandler : Component
{
    SocialGift? _gift;

    public void Setup(SocialGift gift) => _gift = gift;

    /// <summary>Called by the clip.</summary>
    public void PlayAudioFormAnimationEvent()
    {
        if (_gift is not null)
            AudioMixerOperator.PlaySe(SoundCatalogue.Se.Root + (_gift.Grade == RewardGrade.Special ? "se_gift_sp" : "se_gift_others"));
    }
}
