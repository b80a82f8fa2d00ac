namespace Ostra.InGame.View;

/// <summary>The cut-in of a courier before a skill. It destroys itself at the end.</summary>
public interface ISkillCutIn
{
    Observable<Unit> OnEndAnimation { get; }

    /// <param name="partnerId">The other courier of a pair; 0 for none.</param>
    void Setup(int characterId, int partnerId);
    Task Show();
}
