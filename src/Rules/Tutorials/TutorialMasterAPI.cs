namespace Ostra;

/// <summary>The pages that explain a feature when it is first met.</summary>
public static class TutorialMasterAPI
{
    public static IReadOnlyList<TutorialOutgameEntity> GetRows() => DataContainers.Instance.Tutorial.TutorialOutgameList.OrEmpty();

    public static List<TutorialOutgameEntity> GetPages(int tutorialId) =>
        [.. GetRows().Where(row => row.TutorialId == tutorialId && row.IsOpen()).OrderBy(row => row.Phase)];
}
