namespace Ostra.OutGame.Character;

public sealed class CharacterSkillUpgradeRootView : UpgradeRootView;

/// <summary>The root of a screen that raises somebody: its main view learns whom to begin with.</summary>
public abstract class UpgradeRootView : SimpleRootView
{
    UpgradeMainView _baseView = null!;

    /// <param name="firstSelectUniqId">0 for the first of the list.</param>
    public void Setup(int firstSelectUniqId, string prevSceneName)
    {
        _baseView.Setup(firstSelectUniqId, prevSceneName);
        base.Setup();
    }
}
