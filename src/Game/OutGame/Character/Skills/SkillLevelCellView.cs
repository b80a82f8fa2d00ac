namespace Ostra.OutGame.Character;

/// <summary>One level of a skill, and how many pieces charge it then.</summary>
public sealed class SkillLevelCellView : Component
{
    const string Lock = "Lock", Acquired = "Active_01", Active = "Active_02", Previewed = "Preview";

    Text _level = null!, _pieceCount = null!;
    [States(Lock, Acquired, Active, Previewed)]
    ClipPlayer _anime = null!;
    bool _isActive;

    /// <summary>As many cells as the skill has levels; those that are reached are lit.</summary>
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
        (_level.Value, _pieceCount.Value) = (TextFormat.Level(level), $"{pieceCount}");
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
