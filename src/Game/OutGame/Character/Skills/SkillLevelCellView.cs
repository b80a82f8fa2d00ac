namespace Ostra.OutGame.Character;

/// <summary>A level of a skill, with the number of pieces that charge the skill at that level.</summary>
public sealed class SkillLevelCellView : Component
{
    const string Lock = "Lock", Acquired = "Active_01", Active = "Active_02", Previewed = "Preview";

    Text _level = null!, _pieceCount = null!;
    [States(Lock, Acquired, Active, Previewed)]
    ClipPlayer _anime = null!;
    bool _isActive;

    /// <summary>Shows a cell for each level of the skill. Reached levels are lit.</summary>
    public static void ShowAll(SkillLevelCellView[] cells, SkillLevelDetailDto skill)
    {
        cells.Fill(skill.LevelEffects, (cell, effect) =>
        {
            cell.Setup(effect.Level, effect.Value, skill.Skill.Level >= effect.Level);
            cell.PlayCurrentStatus();
        });
    }

    public void Setup(int level, int pieceCount, bool isActive)
    {
        _anime.Stop();
        _isActive = isActive;
        _level.Value = TextFormat.Level(level);
        _pieceCount.Value = $"{pieceCount}";
    }

    public void PlayCurrentStatus() => Play(_isActive ? Active : Lock);
    public void Preview() => Play(Previewed);

    public void AcquireAnime()
    {
        _isActive = true;
        Play(Acquired);
    }

    void Play(string state)
    {
        _anime.Stop();
        _anime.Play(state);
    }
}
