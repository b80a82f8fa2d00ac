using Shared.Audio;

namespace Ostra.InGame.View.Piece;

/// <summary>
/// This part plays the skill. The courier strikes, in some cases with a cut-in; then
/// the effect sweeps over the board, and the pieces in reach are removed in a wave.
/// </summary>
public sealed partial class CharaPieceView
{
    const float StrikeSeconds = .5f;
    /// <summary>How much larger the piece becomes when it fires.</summary>
    const float RisenSize = 2.2f;

    /// <summary>False if two merged fire pieces clear the whole board. Skills are cut short then, so as not to delay that.</summary>
    bool IsNotDeletedByFireFire => Piece.DeletedByType != PieceType.FireFire;

    protected override async Task PlaySkillAsync()
    {
        var isPlaying = true;
        var isShowCutIn = Piece.DeletedBy is null && !Board.IsStageDecided;
        Node.Run(() => PlaySkillAnimationAsync(isShowCutIn, () => isPlaying = false));
        if (IsNotDeletedByFireFire || Skill.HasSubSkill) await DimWhile(() => isPlaying);
        ReleaseTargets();
    }

    async Task PlaySkillAnimationAsync(bool isShowCutIn, Action onEndAnimation)
    {
        BattleSound.Play(SoundCatalogue.Group.Se.InGameCommon, SoundCatalogue.Se.PuzzleSkillpeaceFire);
        if (CreateEffect<CharaSkillKillEffectView>(InGameResourcePaths.KillCharaSkill) is { } burst)
        {
            burst.Place.LocalPosition = Place.LocalPosition;
            if (CreateCopy(_characterId) is { } own)
            {
                var partner = Skill.Partner switch
                {
                    null => null,
                    SkillPieceModel other => CreateCopy(other.CharacterUniqId),
                    var special => CreatePicture(special),
                };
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

    /// <summary>Prepares the images of the cut-in and of the enlarged piece, as the player can fire the skill from now on.</summary>
    async Task PrerenderAsync()
    {
        await Wait.Frame(Node.Life);
        Prerendering.Of(CreateCutIn(null) as Component);
        Display.Prepare(Node, zoom: RisenSize);
    }

    ISkillCutIn? CreateCutIn(SkillPieceModel? partner)
    {
        var isSamePair = partner is not null && partner.CharacterUniqId == Skill.CharacterUniqId;
        var owned = CharacterAPI.Find(_characterId);
        var isAwakened = owned is { SettingCostumeType: not (int)SettingCostumeType.Default };
        var showsAwakened = isAwakened && (partner is null || isSamePair);
        var battler = CharacterMasterAPI.GetCharacterBattleEntity(_characterId);
        var rarity = battler is null ? 0 : CharacterMasterAPI.GetEffectiveRarity(battler, owned?.AwakeningStatus ?? 0);
        var template = ResourceLoader.LoadCharaSkillCutInTemplate(partner is not null, isSamePair, rarity >= 3, showsAwakened);
        var cutIn = _cutInParent is null ? null : template?.Create<ISkillCutIn>(_cutInParent);
        cutIn?.Setup(_characterId, isSamePair ? 0 : partner?.CharacterUniqId ?? 0);
        return cutIn;
    }

    void ShowSkillCutIn(Action onComplete)
    {
        if (CreateCutIn(Skill.Partner as SkillPieceModel) is not { } cutIn)
        {
            onComplete();
            return;
        }
        cutIn.OnEndAnimation.Take(1).Subscribe(_ => onComplete()).AddTo(this);
        Node.Run(cutIn.Show);
    }
}
