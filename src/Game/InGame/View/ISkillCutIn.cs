namespace Ostra.InGame.View;

/// <summary>A courier's picture crosses the screen before the skill. It goes by itself.</summary>
public interface ISkillCutIn
{
    Observable<Unit> OnEndAnimation { get; }

    /// <param name="partnerId">The other courier of a pair; 0 for none.</param>
    void Setup(int characterId, int partnerId);
    Task Show();
}
