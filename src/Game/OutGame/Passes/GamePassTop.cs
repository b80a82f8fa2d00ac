/*
 * Shows a list of pass types and, in the same scene, one nested list for training passes or for
 * countries. A tap on a type only publishes an action. The store then answers either with
 * `PassOpened`, which changes the scene, or with `NestOpened`, which fills a nested list and
 * switches to it. `ShowPage` decides which list is visible, while the store's `TopMode` decides
 * what the back button does, so the two have to change together. The controllers and cells below
 * draw the three lists and share one view for their marks.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.Passes;

public sealed class GamePassTopRootView : SimpleRootView
{
    GamePassTopMainView _mainView = null!;

    /// <summary>
    /// Passes the call on to the main view, which owns the animation of the header.
    /// </summary>
    public Task UnloadSceneAnimation(CancellationToken cancellation) => _mainView.UnloadSceneAnimation(cancellation);
}

/// <summary>Shows the types of passes and, after a tap, the passes of that type.</summary>
public sealed class GamePassTopMainView : SimpleViewBase
{
    Text _headerTitleText = null!;
    CommonButton _topBackButton = null!;
    GamePassTopListController _topBannerListController = null!;
    CharaTrainingPassListController _gamePassTopNestView = null!;
    StageClearPassCountryListController _stageClearPassTopNestView = null!;
    [States("Show", "Hide")]
    ClipPlayer _headerTitleAnim = null!;

    static GamePassStore Store => GamePassStore.Instance;

    public override void Setup()
    {
        Store.FailureOccurred.Subscribe(failure => GamePassErrors.Show(failure.Kind, failure.SceneName)).AddTo(this);
        // Passes of the other types are ignored by this subscription. The next one picks out the
        // training passes, which need their ids to open.
        Store.PassOpened.Where(pass => pass.PassType == GamePassType.UserLevelPass)
            .Subscribe(_ => SceneNavigator.ChangeScene(new UserLevelPassSceneContext())).AddTo(this);
        Store.PassOpened.Where(pass => pass.PassType == GamePassType.CharaTrainingPass)
            .Subscribe(pass => OpenTraining(pass.GamePassId, pass.DetailId)).AddTo(this);
        Store.NestOpened.Subscribe(nest => OpenNest(nest.PassType, nest.Entries)).AddTo(this);

        _topBannerListController.Open(Store.TopBanners);
        Bind(_topBannerListController.OnSelectDefendChattering,
            cell => EventBus.Instance.Publish(new SelectGamePassTypeAction(cell.Data.PassType)));
        Bind(_gamePassTopNestView.OnSelectDefendChattering, cell => OpenTraining(cell.Data.GamePassId, cell.Data.DetailId));
        // Unopened countries are filtered out before `Bind`, so a tap on one neither plays the
        // select sound nor changes the scene.
        Bind(_stageClearPassTopNestView.OnSelectDefendChattering.Where(cell => !cell.Data.IsUnopened), cell =>
            SceneNavigator.ChangeScene(new StageClearPassSceneContext(cell.Data.CountryId)));

        _topBackButton.WhenTapped(GoBack, SoundCatalogue.Se.Close);
        // Starts with the list of types and hides both nested lists until the store opens one.
        ShowPage(GamePassType.None);
        _headerTitleAnim.Play("Show");
    }

    public Task UnloadSceneAnimation(CancellationToken cancellation) => _headerTitleAnim.PlayClosing("Hide", cancellation);

    /// <summary>
    /// Adds the select sound to a list's taps and ends the subscription together with this view.
    /// </summary>
    void Bind<T>(Observable<T> selections, Action<T> selected) =>
        selections.WithSe(SoundCatalogue.Se.Select).Subscribe(selected).AddTo(this);

    /// <summary>
    /// Goes back one level at a time: from a nested list to the types, and from there out of the
    /// scene.
    /// </summary>
    void GoBack()
    {
        if (Store.TopMode == GamePassTopMode.None)
        {
            SceneNavigator.GoBack();
            return;
        }
        // Resets the mode in the store along with the visible page. If it kept its value, the next
        // tap on the back button would come here again instead of leaving the scene.
        EventBus.Instance.Publish(new SetGamePassTopModeAction(GamePassTopMode.None));
        ShowPage(GamePassType.None);
    }

    /// <summary>
    /// Shows the page of the type, then fills its list. `OfType` both casts the entries and drops
    /// those of another kind.
    /// </summary>
    void OpenNest(GamePassType type, IReadOnlyList<IGamePassNestDto> entries)
    {
        ShowPage(type);
        if (type == GamePassType.StageClearPass) _stageClearPassTopNestView.Open(entries.OfType<StageClearPassNestDto>());
        else _gamePassTopNestView.Setup(entries.OfType<CharaTrainingPassNestDto>());
    }

    /// <summary>
    /// `None` stands for the list of types. `UserLevelPass` matches none of the three lists, as it
    /// has a scene of its own instead of a nested list.
    /// </summary>
    void ShowPage(GamePassType type)
    {
        _headerTitleText.Value = GamePassTopBannerCellView.TitleOf(type);
        _topBannerListController.Node.Active = type == GamePassType.None;
        _gamePassTopNestView.Node.Active = type == GamePassType.CharaTrainingPass;
        _stageClearPassTopNestView.Node.Active = type == GamePassType.StageClearPass;
    }

    static void OpenTraining(int gamePassId, int detailId) =>
        SceneNavigator.ChangeScene(new GamePassSceneContext(gamePassId, detailId));
}

/// <summary>Shows the marks on a pass: whether it is premium, and whether it is new, has rewards to collect, or is fully collected.</summary>
public sealed class GamePassMarksView : Component
{
    Node _premiumObj = null!, _newNoti = null!, _exclamationNoti = null!, _completeNoti = null!;

    /// <summary>
    /// At most one of the three notification marks is visible: new comes before rewards to collect,
    /// and that before fully collected. A new pass with rewards waiting therefore shows only the
    /// mark for new. A lock hides all three, but not the premium mark.
    /// </summary>
    public void Show(GamePassMarks marks, bool isLocked = false)
    {
        _premiumObj.Active = marks.IsPremium;
        _newNoti.Active = !isLocked && marks.IsNew;
        _exclamationNoti.Active = !isLocked && marks is { IsNew: false, HasReceivable: true };
        _completeNoti.Active = !isLocked && marks is { IsNew: false, HasReceivable: false, IsAllReceived: true };
    }
}

public sealed class GamePassTopListController
    : SelectableScrollListView.AnimationController<GamePassTopBannerDto, GamePassTopBannerCellView>
{
    float _cellSize = 206;

    protected override float CellViewSize => _cellSize;
}

public sealed class GamePassTopBannerCellView : SelectableScrollListView.AnimationCellView<GamePassTopBannerDto, GamePassTopBannerCellView>
{
    GamePassMarksView _marks = null!;
    Image _bannerImage = null!;
    Text _titleText = null!;

    /// <summary>
    /// Serves both the banners and the header of the page. `None` falls through to the general
    /// title, which the header needs for the list of types.
    /// </summary>
    public static string TitleOf(GamePassType type) => LocalizedText.Get(type switch
    {
        GamePassType.UserLevelPass => "player-pass-error-title",
        GamePassType.CharaTrainingPass => "game-pass-chara-training-header-title-text",
        GamePassType.StageClearPass => "game-pass-stage-clear-header-title-text",
        _ => "game-pass-top-header-title-text",
    });

    public override void SetData(GamePassTopBannerDto? banner)
    {
        base.SetData(banner);
        // Without data, only the base class is updated, and the images and texts keep their last
        // content.
        if (banner is null) return;
        _bannerImage.Sprite = ResourceLoader.LoadAtlasSprite("Sprite/OutGame/GamePass/", banner.BannerPath);
        _titleText.Value = TitleOf(banner.PassType);
        _marks.Show(banner.Marks);
    }
}

public sealed class CharaTrainingPassListController
    : SelectableScrollGridListView.AnimationController<CharaTrainingPassNestDto, CharaTrainingPassListCellView, CharaTrainingPassListRawCellView>
{
    float _cellSize = 216;

    protected override int NumberOfCellsPerRow => 2;
    protected override float CellViewSize => _cellSize;
}

/// <summary>
/// Has no code of its own. It closes the generic base class over the pass and its cell, as the
/// controller above needs a concrete type to name.
/// </summary>
public sealed class CharaTrainingPassListCellView
    : SelectableScrollGridListView.AnimationCellView<CharaTrainingPassNestDto, CharaTrainingPassListRawCellView>;

public sealed class CharaTrainingPassListRawCellView
    : SelectableScrollGridListView.AnimationRowCellView<CharaTrainingPassNestDto, CharaTrainingPassListRawCellView>
{
    GamePassMarksView _marks = null!;
    Image _bannerImage = null!;
    Text _nameText = null!, _charaCountText = null!;

    public override void SetData(CharaTrainingPassNestDto? pass)
    {
        base.SetData(pass);
        if (pass is null) return;
        _bannerImage.Sprite = ResourceLoader.LoadSpriteByPath("OutGame/Banner/GamePass/CharaPass/" + pass.BannerPath);
        // The entry holds only ids, so the name is looked up in the master data. If no detail is
        // found, the name stays empty.
        _nameText.Value = GamePassMasterAPI.FindDetail(pass.GamePassId, pass.DetailId)?.Name ?? "";
        _charaCountText.Value = $"{pass.OwnedCharacterCount}/{pass.TargetCharacterCount}";
        _marks.Show(pass.Marks);
    }
}

public sealed class StageClearPassCountryListController
    : SelectableScrollListView.AnimationController<StageClearPassNestDto, StageClearPassCountryListCellView>
{
    float _cellSize = 156;

    protected override float CellViewSize => _cellSize;
}

public sealed class StageClearPassCountryListCellView
    : SelectableScrollListView.AnimationCellView<StageClearPassNestDto, StageClearPassCountryListCellView>
{
    GamePassMarksView _marks = null!;
    Image _bannerImage = null!;
    Text _countryPassTitle = null!, _lockText = null!;
    Node _lockObject = null!;

    public override void SetData(StageClearPassNestDto? country)
    {
        base.SetData(country);
        if (country is null) return;
        _bannerImage.Sprite = ResourceLoader.LoadClearPassCellBackground(country.CountryId);
        // The text of the lock already contains the name.
        _countryPassTitle.Value = country.DisplayName;
        // Only one of the two texts is visible: the plain name for an open country, or the lock
        // with its own text for an unopened one.
        _countryPassTitle.Node.Active = !country.IsUnopened;
        _lockObject.Active = country.IsUnopened;
        _lockText.Value = CommonTexts.Format("stage_clear_pass_op_unlock_text", country.DisplayName);
        // Passing the lock state on means that an unopened country can show the premium mark at
        // most.
        _marks.Show(country.Marks, country.IsUnopened);
    }
}
