using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Event;

/// <summary>Offers more of the event points that the player has just earned, for watching an ad. Some passes make the ad unnecessary.</summary>
public sealed class EventMovieRewardPopup : BasePopup
{
    Image _realCharaShadowImage1 = null!, _realCharaShadowImage2 = null!, _realCharaImage = null!;
    Color[] _shadowColors = [];
    Text _rate = null!, _beforePoint = null!, _afterPoint = null!;
    CommonButton _rewardAdButton = null!, _skipRewardAdButton = null!, _backButton = null!;
    readonly Subject<Unit> _onSuccessShowAd = new();

    public override IButtonInput YesButtonInput => _rewardAdButton;
    public override IButtonInput CloseButtonInput => _backButton;
    public Observable<Unit> OnSuccessShowAd => _onSuccessShowAd;

    /// <param name="shadowColor">Number of the character's colour, from 1.</param>
    public void Setup(int characterId, int shadowColor, float rate, int before, int after)
    {
        ShowCharacter(characterId, shadowColor);
        _rate.Value = TextFormat.Percent($"+{MathF.Round(rate * 100 - 100)}");
        _beforePoint.Value = $"{before:N0}";
        _afterPoint.Value = $"{after:N0}";

        _rewardAdButton.WhenTapped(() => Node.Run(WatchAsync), SoundCatalogue.Se.Collect);
        _skipRewardAdButton.OnClickOnce.Subscribe(_ => Succeed()).AddTo(this);
        _backButton.Setup(SoundCatalogue.Se.Close);
        _backButton.OnClickOnce.Subscribe(_ => Hide()).AddTo(this);
        VipPassStore.Instance.Passes.Subscribe(passes =>
        {
            var isFree = passes?.EnableSkipCm == true;
            _skipRewardAdButton.Node.Active = isFree;
            _rewardAdButton.Node.Active = !isFree;
        }).AddTo(this);
        Show();
    }

    void ShowCharacter(int characterId, int shadowColor)
    {
        Image[] images = [_realCharaShadowImage1, _realCharaShadowImage2, _realCharaImage];
        var sprite = characterId < 1 ? null : ResourceLoader.LoadCharacterRealSprite(characterId, look: false);
        foreach (var image in images)
        {
            image.Node.Active = sprite is not null;
            image.Sprite = sprite;
        }
        if (ResourceLoader.LoadViewSetting<EventMovieRewardPopupViewSetting>(ResourceLoader.GetCharacterKey(characterId)) is { } tuned)
        {
            var pose = new PicturePose(tuned.EventMovieRewardRealCharaPosition, tuned.EventMovieRewardRealCharaRotation,
                tuned.EventMovieRewardRealCharaScale);
            var shadowOffset = CommonViewSettings.Find()?.EventMovieRewardRealCharaShadowPositionDiff ?? default;
            foreach (var image in images) pose.Apply(image.Box, image == _realCharaImage ? default : shadowOffset);
        }
        if (shadowColor < 1 || shadowColor > _shadowColors.Length) return;
        foreach (var shadow in images[..2]) shadow.Color = _shadowColors[shadowColor - 1].WithAlpha(shadow.Color.Alpha);
    }

    async Task WatchAsync()
    {
        if (await RewardedVideoAd.TryShowAsync(Node.Life)) Succeed();
    }

    void Succeed()
    {
        _onSuccessShowAd.OnNext(Unit.Default);
        Hide();
    }
}
