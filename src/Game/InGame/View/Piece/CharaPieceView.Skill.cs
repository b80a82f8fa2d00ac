using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>
/// This part: the skill. The courier strikes, perhaps with a cut-in; then the effect sweeps over the board and the pieces in
/// reach go in a wave.
/// </summary>
public sealed partial class CharaPieceView
{
    const float StrikeSeconds = .5f;

    /// <summary>A spark pair clears the whole board: the single skills don't hold it up.</summary>
    bool IsNotDeletedByFireFire => Piece.DeletedByType != PieceType.FireFire;

    protected override async Task PlaySkillAsync()
    {
        var isPlaying = true;
        var isShowCutIn = Piece.DeletedBy is null && !Board.IsStageDecided;
        Node.Run(() => PlaySkillAnimationAsync(isShowCutIn, () => isPlaying = false));
        if (IsNotDeletedByFireFire || Skill.HasSubSkill)
        {
            ShowFocusBackground(true);
            while (isPlaying) await Wait.Frame(Node.Life);
            Later.Call(FocusBackgroundOffDelay, () => ShowFocusBackground(false));
        }
        ReleaseTargets();
    }

    async Task PlaySkillAnimationAsync(bool isShowCutIn, Action onEndAnimation)
    {
        BattleSound.Play("SE_InGame_Common", SoundCatalogue.Se.PuzzleSkillpeaceFire);
        if (CreateEffect<CharaSkillKillEffectView>(InGameResourcePaths.KillCharaSkill) is { } burst)
        {
            burst.Place.LocalPosition = Place.LocalPosition;
            if (CreateCopy(_characterId) is { } own)
            {
                var partner = Skill.Partner is null ? null : CreateCopy((Skill.Partner as SkillPieceModel)?.CharacterUniqId ?? _characterId);
                burst.SetCharaPiece(own, partner, Skill.IsPartnerInSameColumn, partner is null && !isShowCutIn);
            }
            burst.SetLayer(FocusLayer);
            burst.Play();
        }
        SwitchShowView(false);
        await Wait.Seconds(StrikeSeconds, Node.Life);
        if (isShowCutIn) ShowSkillCutIn(PlayEffect);
        else PlayEffect();

        void PlayEffect()
        {
            PlaySkillEffect(onEndAnimation);
            FocusTargets();
        }
    }

    void PlaySkillEffect(Action onStartPieceDelete)
    {
        if (!IsNotDeletedByFireFire)
        {
            onStartPieceDelete();
            return;
        }
        if (SkillEffects.SoundOf(Skill.FirstShape) is { } sound) BattleSound.Play("SE", sound);
        PlaySkillShape(onStartPieceDelete);
    }

    void ShowSkillCutIn(Action onComplete)
    {
        var pair = Skill.Partner as SkillPieceModel;
        var isSamePair = pair is not null && pair.CharacterUniqId == Skill.CharacterUniqId;
        var owned = CharacterAPI.Find(_characterId);
        var isAwakened = owned is { SettingCostumeType: not (int)SettingCostumeType.Default };
        var rarity = CharacterMasterAPI.GetCharacterBattleEntity(_characterId) is { } row ? CharacterMasterAPI.GetEffectiveRarity(row, owned?.AwakeningStatus ?? 0) : 0;
        var template = ResourceLoader.LoadCharaSkillCutInTemplate(pair is not null, isSamePair, rarity >= 3, isAwakened && (pair is null || isSamePair));
        if (_cutInParent is null || template?.Create<ISkillCutIn>(_cutInParent) is not { } cutIn)
        {
            onComplete();
            return;
        }
        cutIn.OnEndAnimation.Take(1).Subscribe(_ => onComplete()).AddTo(this);
        cutIn.Setup(_characterId, isSamePair ? 0 : pair?.CharacterUniqId ?? 0);
        Node.Run(cutIn.Show);
    }
}
