using Shared.Audio;

namespace Ostra.OutGame.Gacha;

static class GachaResultItems
{
    /// <summary>Returns the rarity that the lantern shows before it is opened. Some results turn out to be rarer.</summary>
    public static int ShownRarity(this GachaResultItem item) =>
        item is GachaResultItemDto { IsRarityUp: true } drawn ? drawn.GroupId : item.Rarity;

    /// <summary>Activates the node for a rarity, the first one being for one star. 0 deactivates all.</summary>
    public static void Choose(this Node[] looks, int rarity)
    {
        for (var i = 0; i < looks.Length; i++) looks[i].Active = i == rarity - 1;
    }
}

/// <summary>A lantern on its way down.</summary>
public sealed class ResultFallItemView : Component
{
    Node[] _orbs = [];

    public void Setup(GachaResultItemDto item) => _orbs.Choose(item.ShownRarity());
}

/// <summary>One drawn thing: a lantern, which may turn out better than it looked, then what was in it. Prize boxes have no lanterns.</summary>
public sealed class ResultItemView : Component
{
    const float MinWaitSeconds = 1, MaxWaitSeconds = 2;

    [States("Thumb", "Change")]
    ClipPlayer _animation = null!;
    Node[] _backEffectRarities = [], _frontEffectRarities = [], _orbs = [], _rankUpOrbs = [];
    ClipPlayer[] _orbAnimations = [];
    RewardThumbView _thumbView = null!;
    AnimationEvent _animationEvent2 = null!, _animationEvent3 = null!;
    GachaResultItem _item = null!;

    public void Setup(GachaResultItem item)
    {
        _item = item;
        _animationEvent2.OnRankUpEvent.Take(1).Subscribe(_ => RarityUp()).AddTo(this);
        _animationEvent3.OnRankUpEvent.Take(1).Subscribe(_ => RarityUp()).AddTo(this);
        _thumbView.Setup(item);
        _orbs.Choose(item.ShownRarity());
        _rankUpOrbs.Choose(0);
        _backEffectRarities.Choose(0);
        _frontEffectRarities.Choose(0);
    }

    /// <summary>Starts the lantern's change to a rarer one, after a random time, so that players look from lantern to lantern.</summary>
    public void RarityUpStart()
    {
        if (!_item.IsRarityUp) return;
        _rankUpOrbs.Choose(_item.Rarity);
        Later.Call(float.Lerp(MinWaitSeconds, MaxWaitSeconds, Random.Shared.NextSingle()),
            () => _orbAnimations.ElementAtOrDefault(_item.Rarity - 1)?.Play(), Node);
    }

    public void RarityUp()
    {
        if (!_item.IsRarityUp) return;
        AnimationSoundEffectEvent.PlayOnFreeChannel(_item.Rarity == 3
            ? SoundCatalogue.Se.Gacha.GachaRankupStar0203 : SoundCatalogue.Se.Gacha.GachaRankupStar0102);
        _orbs.Choose(_item.Rarity);
    }

    public void PlayAnime(string name) => _animation.Play(name);

    public void SetRarityEffect()
    {
        _backEffectRarities.Choose(_item.Rarity);
        _frontEffectRarities.Choose(_item.Rarity);
    }

    public void ShowIconAnime() => _thumbView.SetIcon(_item);

    public void SetIcon(GachaResultItem entry)
    {
        _item = entry;
        _thumbView.Setup(entry);
    }

    public void SetDetailButton() => _thumbView.SetDetailButton(_item);
}

/// <summary>Receives the events of a lantern's clips.</summary>
public sealed class AnimationEvent : Component
{
    readonly Subject<Unit> _onRankUpEvent = new();
    bool _hasRisen;

    public Observable<Unit> OnRankUpEvent => _onRankUpEvent;

    /// <summary>Called by the clip when the lantern changes to a rarer one. Only the first call has an effect.</summary>
    public void RankUp()
    {
        if (_hasRisen) return;
        _hasRisen = true;
        _onRankUpEvent.OnNext(Unit.Default);
    }

    public void PlaySE(string seName) => AnimationSoundEffectEvent.PlayOnFreeChannel(SoundCatalogue.Se.Root + seName);
}
