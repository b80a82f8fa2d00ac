/*
 * Moves the player between the first list and the pages above it, which are kept on a stack.
 * GoInto adds a page and Back removes one, both through Turn, which hides the old page before it
 * shows the next. Restore throws the stack away and builds it again from the selections in the
 * stores. Setup has to run once, before the stores report anything, as it makes all the
 * subscriptions. The pages themselves only report taps; this class turns them into new pages or
 * actions.
 */
using Ostra.Stores;
using Shared.Audio;

namespace Ostra.OutGame.TrainingStage;

/// <summary>
/// Shows the lists of the training screen: first all kinds of training, then the stages of one kind or of a limited-time series.
/// Skill training has a list of colours in between. A tap on a stage shows its details, from which it can be started.
/// </summary>
public sealed partial class TrainingStageView : SimpleViewBase
{
    /// <summary>
    /// The colour list shows its cells in this order, skipping colours without stages.
    /// </summary>
    static readonly SkillColor[] Colors =
        [SkillColor.CharacterSkillExpUpRed, SkillColor.CharacterSkillExpUpBlue, SkillColor.CharacterSkillExpUpGreen,
            SkillColor.CharacterSkillExpUpPurple, SkillColor.CharacterSkillExpUpYellow];

    Node _listTransform = null!;
    CommonButton _backButton = null!, _trainingBoostButton = null!;
    TrainingStageListTopView _topView = null!;
    Image _backgroundImage = null!;
    Template _trainingStageList = null!, _specialStageList = null!;
    /// <summary>
    /// Pages above the first list, which itself is never on the stack. For the stages of one skill
    /// colour it holds two: the colours, then the stages.
    /// </summary>
    readonly Stack<TrainingStagePage> _pages = [];

    TrainingStagePage Current => _pages.TryPeek(out var page) ? page : _topView;

    public override void Setup()
    {
        _backButton.WhenTapped(Back, SoundCatalogue.Se.Close);
        _topView.OnTapCell.Subscribe(OpenCategory).AddTo(this);
        _topView.OnTapSeries.Subscribe(series => EventBus.Instance.Publish(new SelectSpecialSeriesAction(series.GroupId))).AddTo(this);
        BindBoostPack();
        BindTraining();
        BindSpecials();
    }

    void BindBoostPack()
    {
        var training = TrainingStageStore.Instance;
        // Read once, while the sale state is followed. A boost that begins later doesn't hide the
        // button until the view is set up again.
        var isBoosted = TrainingBoostStore.Instance.IsActive;
        // Hidden until the store says that the pack is on sale.
        _trainingBoostButton.Node.Active = false;
        training.BoostPackOnSale.Subscribe(isOnSale => _trainingBoostButton.Node.Active = isOnSale && !isBoosted).AddTo(this);
        _trainingBoostButton.WhenTapped(() => SceneNavigator.ChangeScene(new ShopSceneContext(ShopCategory.Pack, training.BoostPackId, false)));
        VipPassStore.Instance.PassState.Subscribe(state => EventBus.Instance.Publish(new ApplyVipPassStateAction(state, Refresh: true)))
            .AddTo(this);
    }

    // Moving between the lists

    /// <summary>Creates the pages again after the lists have changed, and returns to where the player was.</summary>
    void Restore(TrainingStageKind type, SkillColor color)
    {
        while (_pages.TryPop(out var page)) page.Node.Destroy();
        // A Turn may have disabled the button before this came, so it is made usable for the new
        // pages.
        _backButton.SetInteractable(true);
        var training = TrainingStageStore.Instance;
        var special = SpecialStageStore.Instance;
        _topView.Setup(training.Categories.CurrentValue, special.SpecialSeries);
        // A selected series goes before a training kind. If it is no longer in the store, the
        // training selection is tried, and without a match there either, the first list remains.
        if (special.SpecialSeries.FirstOrDefault(series => series.GroupId == special.SelectedSeriesId) is { } series)
            Push(MakeSeries(series, special.SelectedStageId));
        else if (training.Categories.CurrentValue.TryGetValue(type, out var category))
        {
            if (type == TrainingStageKind.CharacterSkillExpUp) Push(MakeColors(category));
            // Skill training with blue gives colours and then the blue stages, so Back leads to
            // the colours. With None it stops at the colours. Other kinds go straight to their
            // stages.
            if (type != TrainingStageKind.CharacterSkillExpUp || color != SkillColor.None) Push(MakeStages(category, color));
        }
        // The first list may still be switched off by an earlier Push, and destroying the pages
        // doesn't switch it on.
        Current.Node.Active = true;
        Node.Run(Current.ShowAsync);
    }

    void Push(TrainingStagePage page)
    {
        // Has to come before the push: afterwards Current would be the new page, and that one
        // would be switched off.
        Current.Node.Active = false;
        _pages.Push(page);
    }

    /// <param name="next">Creates the next page, after the current one has disappeared.</param>
    void Turn(Func<TrainingStagePage> next) => Node.Run(async () =>
    {
        // Disabled until the next page is fully shown, so a second tap can't remove another page
        // halfway. The next page is made only between the two animations, when the old one no
        // longer shows.
        _backButton.SetInteractable(false);
        await Current.HideAsync();
        await next().ShowAsync();
        _backButton.SetInteractable(true);
    });

    void GoInto(Func<TrainingStagePage> page) => Turn(() =>
    {
        Push(page());
        return Current;
    });

    void Back()
    {
        if (_pages.Count == 0)
        {
            SceneNavigator.GoBack();
            return;
        }
        Turn(() =>
        {
            var left = _pages.Pop();
            left.Node.Destroy();
            // Leaving a series clears the special selection. The training selection is cleared
            // only on reaching the first list; from the stages of a colour back to the colours,
            // nothing is published.
            if (left is SpecialStageListView) LeaveSeries();
            else if (_pages.Count == 0) EventBus.Instance.Publish(new ClearTrainingSelectionAction());
            return Current;
        });
    }

    void LeaveSeries()
    {
        EventBus.Instance.Publish(new ClearSpecialSelectionAction());
        // The series page was given this image to work with, so the usual background is put back.
        _backgroundImage.Sprite = ResourceLoader.LoadTrainingStageSprite("trainingstage_bg");
        // Builds the first list from what the stores hold now, which may differ from when the
        // series was opened.
        _topView.Setup(TrainingStageStore.Instance.Categories.CurrentValue, SpecialStageStore.Instance.SpecialSeries);
    }

    // The lists

    void OpenCategory(TrainingCategoryDTO category) =>
        GoInto(() => category.StageType == TrainingStageKind.CharacterSkillExpUp ? MakeColors(category) : MakeStages(category, SkillColor.None));

    TrainingStageListView MakeColors(TrainingCategoryDTO category)
    {
        var page = MakeList(category, category.TypeTitle);
        page.SetDirectoryCells(category.Stages, Colors);
        // Only the colour of the tapped cell's stage matters here, as the stage is just a sample
        // of its group.
        page.OnTapCell.Subscribe(stage => GoInto(() => MakeStages(category, stage.SkillColor))).AddTo(page);
        return page;
    }

    TrainingStageListView MakeStages(TrainingCategoryDTO category, SkillColor color)
    {
        // None stands for no filter, which is how all kinds but skill training come here.
        var stages = category.Stages.Where(stage => color == SkillColor.None || stage.SkillColor == color).ToList();
        // The first stage lends its group title. An empty list falls back to the title of the
        // category.
        var page = MakeList(category, stages is [var first, ..] ? first.DirectoryTitle : category.TypeTitle);
        page.SetStageCells(stages);
        // Doesn't show the details itself: the store answers with them, or with an offer of
        // attempts. The subscription ends with the page, so rebuilt pages don't report twice.
        page.OnTapCell.Subscribe(stage => EventBus.Instance.Publish(new SelectTrainingStageAction(stage))).AddTo(page);
        return page;
    }

    TrainingStageListView MakeList(TrainingCategoryDTO category, string title)
    {
        var page = _trainingStageList.Create<TrainingStageListView>(_listTransform);
        page.Setup(title, category);
        return page;
    }

    SpecialStageListView MakeSeries(SpecialStageGroupDTO series, int stageId)
    {
        var page = _specialStageList.Create<SpecialStageListView>(_listTransform);
        page.Setup(series, _backgroundImage, stageId);
        page.OnTapCell.Subscribe(stage => EventBus.Instance.Publish(new SelectSpecialEntryAction(stage))).AddTo(page);
        return page;
    }
}
