/*
 * Lets the player pick a number of skips, previews what they cost and publishes a SkipStageAction.
 * Setup takes the stage and the balances, binds the buttons and subscribes to the stores of both
 * currencies. Taps and changed balances alike end in Refresh, which brings _count back into range
 * and redraws everything that depends on it. The second currency is stamina, or challenge tickets
 * for a raid. If it or the skip tickets run short, the buttons lead to recovery or to the shop
 * instead.
 */
using Ostra.OutGame.Event;
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Stage;

/// <summary>Asks how often to skip a stage. Each time takes skip tickets and the stamina of a game. What would be left is shown at once.</summary>
public sealed class SkipClockConfirmPopup : BasePopup
{
    const int LargeStep = 10;
    const float PaleAlpha = .5f;

    Text _name = null!, _nonSkipTicketText = null!, _minus10ButtonText = null!, _plus10ButtonText = null!, _useCountText = null!;
    Text _countText = null!;
    Text _beforeSkipTicketAmountText = null!, _afterSkipTicketAmountText = null!, _playCostText = null!, _beforePlayCostAmountText = null!;
    Text _afterPlayCostAmountText = null!;
    Text _description = null!, _attentDescription = null!;
    Thumb _thumb = null!;
    Image _playCostImage = null!;
    CommonButton _minusButton = null!, _plusButton = null!, _minus10Button = null!, _plus10Button = null!, _closeButton = null!;
    CommonTextButton _yesButton = null!, _shopButton = null!;
    Color _costColor, _costLackColor, _costGreenColor;
    SkipClockConfirmDto _stage = null!;
    /// <summary>
    /// _energy holds raid tickets when the stage is a raid, and is always compared with PlayCost.
    /// </summary>
    int _tickets, _energy, _count = 1;

    public override IButtonInput YesButtonInput => _yesButton;
    public override IButtonInput CloseButtonInput => _closeButton;

    /// <summary>
    /// Enough for one skip, whatever number is chosen.
    /// </summary>
    bool HasTickets => _tickets >= _stage.SkipTicketCost;
    bool IsRaid => _stage.Stage.Type == StageType.Raid;
    /// <summary>Stamina, or the tickets of a raid.</summary>
    int PlayCost => IsRaid ? _stage.RaidTicketCost : _stage.StaminaCost;
    bool CanPlay => _energy >= PlayCost;

    /// <summary>The most skips that tickets, stamina and the number of attempts allow. It rises if the player buys more meanwhile.</summary>
    int MaxCount
    {
        get
        {
            var limit = CommonConstants.GetInt("skip_stage_max_count", 99);
            // A ticket cost of 0 gives 0 here, while a play cost of 0 below sets no bound of its
            // own.
            var byTickets = _stage.SkipTicketCost == 0 ? 0 : _tickets / _stage.SkipTicketCost;
            var byEnergy = PlayCost == 0 ? limit : _energy / PlayCost;
            // Training is bound by the count that came with the stage, and raids by a setting of
            // their own.
            var byTries = _stage.Stage.Type switch
            {
                StageType.Training => _stage.TrainingCount,
                StageType.Raid => CommonConstants.GetInt("skip_stage_raid_max_count", 10),
                _ => limit,
            };
            // The scarcest resource decides. With 25 tickets at 2 each, 80 stamina at 10 each and
            // a limit of 99, the bounds are 12, 8 and 99, so the result is 8.
            return Math.Min(Math.Min(byTickets, byEnergy), Math.Min(byTries, limit));
        }
    }

    public void Setup(SkipClockConfirmDto stage)
    {
        _stage = stage;
        _tickets = stage.OwnedSkipTickets;
        // Refresh reads both balances, so this one needs a value before the ticket subscription
        // below, which can call Refresh before the other subscription exists.
        _energy = IsRaid ? stage.OwnedRaidTickets : stage.OwnedStamina;
        _name.Value = RewardLookup.GetName(ItemType.SkipTicket, 0);
        _thumb.Setup(ItemType.SkipTicket, 0, ThumbFrame.Gold);
        _playCostImage.Sprite = ResourceLoader.LoadGenericItemSprite(IsRaid ? ItemType.ChallengeTicket : ItemType.Stamina, 0);
        _playCostText.Value = IsRaid ? RewardLookup.GetName(ItemType.ChallengeTicket, 0)
            : LocalizedText.Get("skip-clock-confirm-stamina-name");
        _description.Value = stage.IsBoostActive ? CommonTexts.GetText("skip_clock_confilm_popup_boost_description")
            : CommonTexts.Format("skip_clock_confirm_popup_description", TextFormat.InSentence(_playCostText.Value));
        _attentDescription.Value = CommonTexts.GetText(IsRaid
            ? "skip_clock_confilm_popup_limit_description" : "skip_clock_confilm_popup_attent_description");
        _nonSkipTicketText.Value = LocalizedText.Get("skip-clock-confirm-non-skip-ticket-description");

        Bind(_minusButton, -1);
        Bind(_minus10Button, -LargeStep);
        Bind(_plusButton, 1);
        Bind(_plus10Button, LargeStep);
        _closeButton.Setup(SoundCatalogue.Se.Close);
        _closeButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        // The button can be tapped more than once: after a tap that only leads to recovery, the
        // popup is still open and the player can go on to skip.
        _yesButton.WhenTapped(Skip);
        _shopButton.Setup(LocalizedText.Get("skip-clock-confirm-shop-button"), SoundCatalogue.Se.Billing);
        _shopButton.WhenTapped(OpenShop);
        StageSkipStore.Instance.SkipTicketCount.Subscribe(count =>
        {
            _tickets = count;
            Refresh();
        }).AddTo(this);
        // Only the store of the currency that this stage uses is followed.
        var energy = IsRaid ? ChallengeTicketStore.Instance.TicketCount : StaminaStore.Instance.Stamina;
        energy.Subscribe(count =>
        {
            _energy = count;
            Refresh();
        }).AddTo(this);
        Show();
    }

    /// <summary>Changes the number by a tap, and repeatedly while the button is held down.</summary>
    void Bind(CommonButton button, int step) =>
        button.OnClick.Merge(button.OnTapLongContinue).Subscribe(_ =>
        {
            // May leave the range for a moment, as Refresh corrects it. From 1, a step of 10 with
            // a maximum of 8 ends at 8, and a step of -10 from 8 ends at 1.
            _count += step;
            Refresh();
        }).AddTo(this);

    void Refresh()
    {
        // The lower bound is applied last, so the number is 1 even if MaxCount is 0. The costs of
        // one skip are then still shown.
        _count = Math.Max(1, Math.Min(_count, MaxCount));
        // Can be negative when not even one skip can be paid; the local Show displays that as 0.
        var ticketsAfter = _tickets - _count * _stage.SkipTicketCost;
        var energyAfter = _energy - _count * PlayCost;
        _countText.Value = $"{_count}";
        _useCountText.Value = $"{_count * _stage.SkipTicketCost:N0}";
        _beforeSkipTicketAmountText.Value = $"{_tickets:N0}";
        _beforePlayCostAmountText.Value = $"{_energy}";
        Show(_afterSkipTicketAmountText, ticketsAfter, _stage.SkipTicketCost);
        Show(_afterPlayCostAmountText, energyAfter, PlayCost);

        var canLess = _count > 1;
        var canMore = _count < MaxCount;
        foreach (var button in (ReadOnlySpan<CommonButton>)[_minusButton, _minus10Button]) button.SetInteractable(canLess);
        foreach (var button in (ReadOnlySpan<CommonButton>)[_plusButton, _plus10Button]) button.SetInteractable(canMore);
        _minus10ButtonText.Color = _minus10ButtonText.Color.WithAlpha(canLess ? 1 : PaleAlpha);
        _plus10ButtonText.Color = _plus10ButtonText.Color.WithAlpha(canMore ? 1 : PaleAlpha);
        // Appears only with no tickets at all. With 1 ticket and a cost of 2 it stays hidden,
        // though the shop button below is shown.
        _nonSkipTicketText.Node.Active = _tickets < 1;
        // The skip and shop buttons exclude each other, depending on whether the tickets cover one
        // skip.
        _yesButton.Node.Active = HasTickets;
        _shopButton.Node.Active = !HasTickets;
        _yesButton.Setup(LocalizedText.Get(CanPlay ? "skip-clock-confirm-ok-button" : "skip-clock-confirm-recovery-stamina-button"), "");
        // Without enough stamina or raid tickets MaxCount is 0, but the button has to work, as it
        // then leads to recovery. Otherwise it is disabled if no attempt is left.
        _yesButton.SetInteractable(!CanPlay || _count <= MaxCount);

        // Writes a remaining amount and colors it by whether it would pay for one more skip. With
        // 25 tickets, a cost of 2 and 12 skips, 1 is left, which is less than 2 and gets the lack
        // color. Something that costs nothing is green.
        void Show(Text text, int left, int cost)
        {
            text.Value = $"{Math.Max(0, left):N0}";
            var paidColor = left < cost ? _costLackColor : _costColor;
            text.Color = cost == 0 ? _costGreenColor : paidColor;
        }
    }

    /// <summary>
    /// Tells by the balance what the tap means. A shortage opens the recovery that fits the
    /// currency and leaves this popup open. If an event has closed meanwhile, nothing is published
    /// and the popup stays too.
    /// </summary>
    void Skip()
    {
        var bus = EventBus.Instance;
        if (!CanPlay && IsRaid) ChallengeTicketPopup.Open();
        else if (!CanPlay) bus.Publish(new RequestStaminaRecoveryAction(StaminaRecoveryOrigin.SkipConfirm, _stage.Stage.StageId));
        else if (StageGate.IsEventOpen(_stage.Stage))
        {
            // Passes the costs of a single skip together with the count, not the totals.
            bus.Publish(new SkipStageAction(_stage.Stage, _stage.Score, _stage.SkipTicketCost, PlayCost, [], _count));
            Hide();
        }
    }

    static void OpenShop() => SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Other, 0, false));
}
