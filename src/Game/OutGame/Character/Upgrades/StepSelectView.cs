/*
 * Lets the player pick a target level between the next step and the maximum, and displays what it
 * costs. A subclass calls Show, which resets the target and requests its price through Request.
 * The price comes back through SetRequiredItems, which fills the thumbnails and tells listeners
 * whether the upgrade is affordable. Each tap on plus or minus repeats that round.
 */
using Shared.Audio;

namespace Ostra.OutGame.Character;

/// <summary>Chooses how many steps to upgrade at once, and shows the price, which the screen's store works out.</summary>
public abstract class StepSelectView : Component
{
    const float LackAlpha = .6f;

    readonly Subject<(bool HasCoins, bool HasItems, bool IsMax)> _onSetButtonEnable = new();
    readonly Subject<Unit> _onSetAfterLevel = new();

    CommonButton _minusButton = null!, _plusButton = null!;
    Node _beforeObject = null!, _arrowObject = null!, _afterObject = null!, _maxObject = null!;
    Text _beforeText = null!, _afterText = null!, _ownedCoinText = null!, _needCoinText = null!;
    CanvasGroup _afterTextCanvasGroup = null!;
    Color _quantityColor, _quantityLackColor;
    RequiredItemThumbView[] _thumbnails = [];
    int _current, _target, _max;

    public Observable<(bool HasCoins, bool HasItems, bool IsMax)> OnSetButtonEnable => _onSetButtonEnable;

    /// <summary>Emits whenever a target is chosen.</summary>
    public Observable<Unit> OnSetAfterLevel => _onSetAfterLevel;
    protected bool IsMax => _current >= _max;

    protected abstract string FormatStep(int step);

    /// <summary>Requests the price of an upgrade to this step.</summary>
    protected abstract void Request(int target);

    public virtual void Setup()
    {
        // A tap and a held press share one handler, so holding the button keeps changing the
        // target by one step.
        foreach (var (button, step) in (ReadOnlySpan<(CommonButton, int)>)[(_minusButton, -1), (_plusButton, 1)])
            button.OnClick.Merge(button.OnTapLongContinue.WithSe(SoundCatalogue.Se.Select)).Subscribe(_ => Change(step)).AddTo(this);
        foreach (var thumbnail in _thumbnails) thumbnail.Node.Active = false;
    }

    public void SetOstraCoin(int coins) => _ownedCoinText.Value = $"{coins:N0}";

    protected void Show(int current, int max)
    {
        _current = current;
        _max = max;
        // Starts at the smallest possible upgrade, or at the maximum if nothing is left to gain.
        _target = Math.Min(current + 1, max);
        _beforeText.Value = FormatStep(current);
        // At 0 there is no previous step to show.
        _beforeObject.Active = _arrowObject.Active = !IsMax && current > 0;
        _afterObject.Active = !IsMax;
        _maxObject.Active = IsMax;
        // A step of 0 keeps the target, but refreshes the buttons and requests the first price.
        Change(0);
    }

    void Change(int step)
    {
        // With current 3 and max 5, the target stays at 4 or 5. At the maximum both bounds are
        // equal, so the clamp stays valid and both buttons are disabled.
        _target = Math.Clamp(_target + step, Math.Min(_current + 1, _max), _max);
        _afterText.Value = FormatStep(_target);
        _minusButton.SetInteractable(_target > _current + 1);
        _plusButton.SetInteractable(_target < _max);
        Request(_target);
        _onSetAfterLevel.OnNext(Unit.Default);
    }

    public void SetRequiredItems(IReadOnlyList<RequiredItemDTO> required)
    {
        var coins = required.FirstOrDefault(item => item.ItemDto.Type == ItemType.OstraCoin);
        // Coins have their own text, so they are taken out before the thumbnails are filled.
        // Without a coin entry, nothing is removed.
        RequiredItemDTO[] items = [.. required.Where(item => item != coins)];
        _needCoinText.Value = $"{(IsMax ? 0 : coins?.RequiredCount ?? 0):N0}";
        _needCoinText.Color = coins is { IsEnough: false } ? _quantityLackColor : _quantityColor;
        foreach (var (i, thumbnail) in _thumbnails.Index())
        {
            thumbnail.Node.Active = !IsMax && i < items.Length;
            if (thumbnail.Node.Active) thumbnail.Setup(items[i]);
        }
        // A price without coins counts as affordable, and so does an empty item list below.
        var hasCoins = coins is not { IsEnough: false };
        var hasItems = items.All(item => item.IsEnough);
        _afterTextCanvasGroup.Alpha = hasCoins && hasItems ? 1 : LackAlpha;
        // At the maximum nothing is needed, so both flags are true and listeners report no
        // shortage.
        _onSetButtonEnable.OnNext((hasCoins || IsMax, hasItems || IsMax, IsMax));
    }
}
