/*
 * Lets the login bonus module use our rows through its own interfaces, by mapping its names to our
 * columns. The members are implemented explicitly, so they are reachable only through the
 * interface and add no second name to the row classes.
 */
using SharedOutGame.LoginBonus;

namespace Ostra.Data;

// Rows that the login bonus module reads and writes.

partial class LoginBonusEntity : ILoginBonus
{
    int ILoginBonus.PrimaryIndex => Id;
}

partial class LoginBonusFireConditionLoginIntervalEntity : ILoginBonusFireCondition
{
    int ILoginBonusFireCondition.PrimaryIndex => Id;
}

partial class LoginBonusRewardEntity : SharedOutGame.LoginBonus.ILoginBonusRewardEntity
{
    int SharedOutGame.LoginBonus.ILoginBonusRewardEntity.PrimaryIndex => Id;
}

partial class LoginBonusViewSetEntity : ILoginBonusViewSet
{
    int ILoginBonusViewSet.PrimaryIndex { get => Id; set => Id = value; }
}

partial class PlayerLoginBonusRecord : IPlayerLoginBonus
{
    int IPlayerLoginBonus.PrimaryIndex { get => Id; set => Id = value; }
    /// <summary>
    /// Reads and writes ViewSetId, so the module's change lands in the stored column.
    /// </summary>
    int IPlayerLoginBonus.ViewResourceId { get => ViewSetId; set => ViewSetId = value; }
}

partial class PlayerLocalPeriodLoginBonusRecord : IPlayerLocalPeriodLoginBonus
{
    int IPlayerLoginBonus.PrimaryIndex { get => Id; set => Id = value; }
    int IPlayerLoginBonus.ViewResourceId { get => ViewSetId; set => ViewSetId = value; }
}
