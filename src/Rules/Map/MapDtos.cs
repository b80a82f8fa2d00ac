using Ostra.InGame;
using Ostra.InGame.Define.Parameter;

namespace Ostra;

public sealed record MapBannerDto(int BannerId, BannerPlace Place, BannerDestination Destination, string DestinationParam,
    string DestinationLink, string ImageName, int DisplayOrder, string StartDate, string EndDate)
{
    public MapBannerDto(IBannerEntity row)
        : this(row.BannerId, (BannerPlace)row.PlaceId, (BannerDestination)row.DestSceneId, row.DestSceneParam, row.DestLink,
        row.ImageName, row.DisplayOrder, row.StartDate, row.EndDate)
    { }
}

/// <summary>An enemy as the details of a stage show it.</summary>
/// <param name="SkillB">The passive skill.</param>
/// <param name="TrapPieces">The pieces that don't hurt a boss.</param>
public sealed record StageEnemyDto(ICharacterEntity? Character, EnemySkill SkillA, EnemySkill SkillB, EnemyKind EnemyKind, int Hp,
    IReadOnlyList<TargetPieceParameter> TargetPieces, IReadOnlyList<PieceData> WeakPieces, IReadOnlyList<PieceData> TrapPieces)
{
    public bool IsBoss => EnemyKind.IsBoss();
}

/// <summary>How many of a map's stages the player has cleared with rank S, and how many are required to unlock its bonus stage.</summary>
public sealed record BonusStageDto(string MapName, int CurrentCount, int RequiredCount);
