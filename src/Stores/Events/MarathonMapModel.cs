using Shared.Utility;

namespace Ostra.Stores;

/// <summary>Where on its map the player's town run stands, as far as its battles need it.</summary>
public sealed partial class MarathonMapModel : LazySingleton<MarathonMapModel>
{
    /// <summary>At which the boss is played; 0 for the other stages.</summary>
    public int CurrentStageLevel { get; set; }
}
