using Ostra.Stores;

namespace Ostra.OutGame.TrainingStage;

/// <summary>One kind of training, with the tries that are left today.</summary>
public sealed class TrainingStageEntranceView : Component
{
    static readonly Color Plain = Color.White, Boosted = Color.Parse("#3cff00");

    CommonButton _cellButton = null!;
    Image _cellImage = null!;
    Text _titleText = null!, _lastCountText = null!, _bonusBalloonText = null!;
    Node _lastCount = null!, _dropUpBalloon = null!, _lockObject = null!, _trainingBoostAnimation = null!;
    Node _platinumVipPassAnimation = null!;
    TrainingCategoryDTO? _category;
    IDisposable? _counting;

    public Observable<TrainingCategoryDTO> OnSelect => _cellButton.OnClickDefendChattering.Select(_ => _category!);

    /// <summary>Null hides the view, as the last row can have a single category.</summary>
    public void Setup(TrainingCategoryDTO? category)
    {
        _category = category;
        _counting?.Dispose();
        Node.Active = category is not null;
        if (category is null) return;

        _cellImage.Sprite = ResourceLoader.LoadTrainingStageAtlasSprite(PictureOf(category.StageType));
        _titleText.Value = TrainingStageDetailDTO.TypeTitleText(category.StageType);
        var isLocked = category.StageType is TrainingStageKind.SkillDeckParts or TrainingStageKind.PartsExpUp && !category.IsAvailable;
        _lockObject.Active = isLocked;
        _lastCount.Active = !isLocked;
        _cellButton.SetInteractable(!isLocked);

        var boost = isLocked ? TrainingBoostKind.None : category.BoostKind;
        _trainingBoostAnimation.Active = boost is TrainingBoostKind.TrainingBoost or TrainingBoostKind.TrainingBoostAndPlatinumVipPass;
        _platinumVipPassAnimation.Active = boost == TrainingBoostKind.PlatinumVipPass;
        _dropUpBalloon.Active = category.HasBonus && !isLocked;
        _bonusBalloonText.Value = category.BonusText;
        _lastCountText.Color = boost == TrainingBoostKind.None ? Plain : Boosted;
        _counting = category.RemainingChallenges.Subscribe(left => _lastCountText.Value = $"{left}/{category.MaxCount}");
    }

    protected override void OnDestroy() => _counting?.Dispose();

    static string PictureOf(TrainingStageKind type) => type switch
    {
        TrainingStageKind.OstraCoin => "coin_stage_cell_bg",
        TrainingStageKind.CharacterExpUp => "charaexp_up_stage_cell_bg",
        TrainingStageKind.SupportCardExpUp => "supportcardexpup_cell_view_bg",
        TrainingStageKind.CharacterSkillExpUp => "characterskillexpup_cell_bg",
        TrainingStageKind.SkillDeckParts => "deckskill_stage_cell_bg",
        TrainingStageKind.PartsExpUp => "deckskillexpup_cell_bg",
        TrainingStageKind.CharacterAwakeningStar => "awakening_star_cell_bg",
        _ => "",
    };
}
