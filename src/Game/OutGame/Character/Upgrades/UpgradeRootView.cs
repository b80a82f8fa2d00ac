namespace Ostra.OutGame.Character;

public sealed class CharacterSkillUpgradeRootView : UpgradeRootView;

/// <summary>The root of an upgrade screen. It tells the main view what to select first.</summary>
public abstract class UpgradeRootView : SimpleRootView
{
    UpgradeMainView _baseView = null!;

    /// <param name="firstSelectUniqId">The courier or keepsake to select first; 0 for the first one of the list.</param>
    public void Setup(int firstSelectUniqId, string prevSceneName)
    {
        _baseView.Setup(firstSelectUniqId, prevSceneName);
        base.Setup();
    }
}
