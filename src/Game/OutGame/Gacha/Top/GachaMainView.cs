/*
 * Swaps the large banner whenever GachaTopStore reports another gacha, and fills it with data if
 * its template takes any. Once the store reports that a draw is finished, it changes to the gacha
 * scene.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Gacha;

/// <summary>Shows the large picture of the chosen gacha, and goes on to the video after a draw.</summary>
public sealed class GachaMainView : SimpleViewBase
{
    const string CommonBannerFolder = "OutGame/Banner/Gacha/Common";

    Place _mainArea = null!;
    Node? _banner;

    public override void Setup()
    {
        var store = GachaTopStore.Instance;
        store.GachaDetailChanged.Subscribe(Show).AddTo(this);
        // The first gacha comes with the opening of the screen, not from a choice, so it gets no
        // selection sound.
        store.GachaDetailChanged.Skip(1)
            .Subscribe(_ => AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Gacha1, SoundCatalogue.Se.Select, false))
            .AddTo(this);
        store.PlayFinished.Take(1).Subscribe(_ =>
            SceneNavigator.ChangeScene(new GachaSceneContext(SceneNames.OutGameGachaTop))).AddTo(this);
    }

    void Show(GachaDetailViewDto shown)
    {
        // The old banner has to go first, as the field is about to lose its reference. It stays
        // null if no template is found, and the steps below then do nothing.
        _banner?.Destroy();
        _banner = ResourceLoader.LoadGachaTemplate(shown.Gacha.MainImg)?.Create(_mainArea.Node);
        if (shown.Gacha.MainImg.StartsWith(CommonBannerFolder, StringComparison.Ordinal))
            _banner?.Get<GachaTopView>()?.SetData(GachaBannerViewData.Of(shown));
        if (GameEnumHelpers.ParseGachaKind(shown.Gacha.GachaType) == GachaType.StepUp) ShowSteps(shown);
        AudioMixerOperator.Instance.PlayOneShot(SoundCatalogue.Group.Se.Gacha2, SoundCatalogue.Se.Gacha.GachaFade, false);
    }

    void ShowSteps(GachaDetailViewDto shown)
    {
        var steps = shown.Details.OfType<GachaStepupDetailEntity>().ToList();
        // The list appears only if all details are steps. With 5 details of which 4 are steps, it
        // is left alone.
        if (steps.Count < shown.Details.Count || _banner?.Below<GachaTopStepupBannerListController>() is not { } list) return;
        list.Show([.. steps.Select(step => new StepupBannerCellData(GachaStepPictures.Load(shown.Gacha, step), step.GachaStepupCount,
            shown.CurrentStep))]);
    }
}
