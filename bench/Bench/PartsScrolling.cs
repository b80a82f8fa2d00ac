using Ostra;
using Ostra.Desktop;
using Ostra.OutGame.SkillDeck;

namespace Bench;

/// <summary>A thousand motorcycle parts, flicked up and down on one core.</summary>
public sealed class PartsScrolling : ICase
{
    const int Count = 1000;

    public string Name => "1000 parts, scrolling";
    public double Budget => 2;

    public Task<double> MeasureAsync()
    {
        using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-parts-").FullName);
        HeadlessGame.SkipFirstSteps();
        DeckRankAPI.MarkReceived(3);
        HeadlessGame.SkipLessons(TutorialType.SkillDeckTutorial, TutorialType.SkillDeckTutorialGacha, TutorialType.SkillDeckTutorialEquip);
        Scenes.Load(SceneNames.OutGameDeck);
        HeadlessGame.WaitUntil("the game has started", () => OstraApplicationStarter.Runner.IsInitialized);
        Loop.RunFor(2);
        var parts = Enumerable.Range(0, Count).Select(i => SkillDeckPartDraw.NewPart((1 + i % 5) * 100 + 1 + i % 6)!);
        SkillDeckPartAPI.AddParts([.. parts.Select(SkillDeckConverter.ToRow)], new(RewardRoute.Trade));
        SceneNavigator.ChangeScene(new SkillDeckSceneContext());
        HeadlessGame.WaitUntil("the parts are there", () => HeadlessGame.Find<SkillDeckListRowCellView>() is not null);
        Loop.RunFor(3);

        var list = HeadlessGame.Find<SkillDeckListController>()!.Node.Below<RecyclingList>()!;
        return PlayedScreen.MeasureAsync(Name, frame => list.Position = MathF.Round(list.ScrollSize * (.5f + .5f * MathF.Sin(frame * .0006f))));
    }
}
