/*
 * Collects the models of the open passes once, in the constructor, and answers questions by pass
 * id from that list. A pass that opens or closes later shows up only in a new set. Creating the
 * models can write: StageClearPassModel adds missing player records.
 */
namespace Ostra;

/// <summary>All game passes that are open now. Building it brings the player's records up to date.</summary>
public sealed class GamePassModelSet
{
    readonly List<GamePassModel> _all = [];
    /// <summary>
    /// Holds the same objects as _all, so that they can be found with their own type. Both lists
    /// must be filled and cleared together.
    /// </summary>
    readonly List<CharaTrainingPassModel> _charaTraining = [];

    public GamePassModelSet()
    {
        var open = GamePassMasterAPI.GetOpenGamePasses();
        // Only the first open pass of this type is used, as for the stage clear pass below; of the
        // training passes, all open ones are.
        if (open.Find(pass => pass.GamePassType == (int)GamePassType.UserLevelPass) is { } level)
        {
            UserLevelPass = new(level.GamePassId);
            _all.Add(UserLevelPass);
        }
        foreach (var pass in open.Where(pass => pass.GamePassType == (int)GamePassType.CharaTrainingPass)) _charaTraining.Add(new(pass));
        _all.AddRange(_charaTraining);
        if (open.Find(pass => pass.GamePassType == (int)GamePassType.StageClearPass) is { } stages)
        {
            StageClearPass = new(stages.GamePassId);
            _all.Add(StageClearPass);
        }
    }

    /// <summary>
    /// Null while no such pass is open. Assigning it doesn't change _all, which the lookups by id
    /// use.
    /// </summary>
    public UserLevelPassModel? UserLevelPass { get; set; }
    public StageClearPassModel? StageClearPass { get; set; }
    public int Count => _all.Count;

    public GamePassModel? Find(int id) => _all.Find(pass => pass.Id == id);
    public CharaTrainingPassModel? FindCharaTrainingPass(int id) => _charaTraining.Find(pass => pass.Id == id);

    public bool IsPremium(int id) => _all.Exists(pass => pass.Id == id && pass.IsPremium);
    public bool IsNew(int id) => _all.Exists(pass => pass.Id == id && pass.IsNew);
    public bool HasReceivableReward(int id) => _all.Exists(pass => pass.Id == id && pass.HasReceivableReward);
    /// <summary>
    /// An unknown id gives false, as in the checks above.
    /// </summary>
    public bool IsAllReceived(int id) => Find(id)?.IsAllReceived ?? false;
    public bool AnyNew() => _all.Exists(pass => pass.IsNew);
    public bool AnyReceivable() => _all.Exists(pass => pass.HasReceivableReward);

    public void Clear()
    {
        _all.Clear();
        _charaTraining.Clear();
        UserLevelPass = null;
        StageClearPass = null;
    }
}
