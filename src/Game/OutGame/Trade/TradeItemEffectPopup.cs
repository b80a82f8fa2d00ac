using Ostra.OutGame.Gacha;
using Shared.Audio;

namespace Ostra.OutGame.UI.Popup;

/// <summary>Presents what the player has traded for. Couriers with three stars speak first. A tap shortens the animation, unless the item is new.</summary>
public sealed class TradeItemEffectPopup : BasePopup
{
    CloseUpTextAreaView _closeUpTextAreaView = null!;
    CloseUpAreaView _tradeItemEffectView = null!;
    CommonButton _tapArea = null!;
    CommonTextButton _allSkipButton = null!;
    string _state = "";
    bool _hasEnded;

    public override IButtonInput? YesButtonInput => null;
    public override IButtonInput CloseButtonInput => _tapArea;

    public void Setup(TradeResultDto reward)
    {
        _state = CloseUpAreaView.GetAnimeKey((int)reward.ItemType);
        _tapArea.Setup("", CommonConstants.GetInt("gacha_tap_interval"));
        _tapArea.WhenTapped(() =>
        {
            if (_hasEnded) Hide();
            else if (!reward.IsNew) SkipAhead();
        });
        _allSkipButton.WhenTapped(() => SkipQuestion.Ask("trade-item-effect-popup-skip-title", "trade-item-effect-popup-skip-description", Hide));
        OnClose.Subscribe(_ => _tradeItemEffectView.Destroy());
        Show();
        Node.Run(() => PlayAsync(ToResultItem(reward)));
    }

    static GachaResultItemDto ToResultItem(TradeResultDto reward)
    {
        var isCourier = reward.ItemType == ItemType.Character;
        return new()
        {
            ItemType = (int)reward.ItemType,
            ItemId = reward.UniqId,
            Rarity = reward.Rarity,
            IsNew = reward.IsNew,
            ViewSetting = reward.ViewSetting,
            Character = isCourier ? CharacterMasterAPI.GetCharacterEntity(reward.UniqId) : null,
            PlayableCharacter = isCourier ? CharacterMasterAPI.GetCharacterBattleEntity(reward.UniqId) : null,
            Card = reward.ItemType == ItemType.SupportCard ? SupportCardMasterAPI.GetSupportCardEntity(reward.UniqId) : null,
        };
    }

    async Task PlayAsync(GachaResultItemDto item)
    {
        AudioMixerOperator.PlaySe(SoundCatalogue.Se.Gacha.GachaFireOpen);
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Se.Collect, false);
        AudioMixerOperator.Instance.Stop(SoundCatalogue.Group.Bgm.Bgs1);
        if (item is { Character: not null, Rarity: (int)Rarity.Star3 })
        {
            _closeUpTextAreaView.Setup(item.Character);
            _closeUpTextAreaView.Node.Active = true;
            await _closeUpTextAreaView.Animation.PlayAsTask("Show", Node.Life);
            await Wait.Until(() => _closeUpTextAreaView.IsVoiceFinish, Node.Life);
            _closeUpTextAreaView.Node.Active = false;
        }
        _tradeItemEffectView.Node.Active = true;
        _tradeItemEffectView.Setup(item);
        await _tradeItemEffectView.Animation.PlayAsTask(_state, Node.Life);
        _allSkipButton.Node.Active = false;
        _hasEnded = true;
    }

    void SkipAhead()
    {
        if (!_closeUpTextAreaView.Node.IsActive)
        {
            if (_tradeItemEffectView.Animation[_state] is { } show) show.Time = show.Length;
        }
        // Once the animation of the text has ended, a tap no longer stops the voice.
        else if (_closeUpTextAreaView.Animation["Show"] is { Progress: < 1 }) _closeUpTextAreaView.Skip();
    }
}
