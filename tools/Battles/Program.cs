using System.Globalization;
using Ostra.InGame.Simulation;

// Plays each stage of the content BATTLES times, and prints how the battles end. Several processes can share the stages.
//   Battles BATTLES PART PARTS [[weakest] STAGE...]
//   Battles BATTLES raid            the levels of the Big Job: damage in a whole battle, and when the boss falls
// Each line: stage, its moves, wins in percent within 8, 9, 10 ... moves, and the scores that 5, 15, 35 and 82 percent of the
// wins stay below. content/master/stages/tune.py chooses the stages' numbers by these figures.
const int Unlimited = 70;

if (args is not ([_, "raid"] or [_, _, _, ..]))
{
    Console.Error.WriteLine("Battles BATTLES PART PARTS [[weakest] STAGE...]\nBattles BATTLES raid");
    return 2;
}
var battles = int.Parse(args[0]);
Log.ToConsole = false;
Loop.TakeOver();
BattleContent.Load();
if (args[1] == "raid")
{
    Files.DataFolder = Directory.CreateTempSubdirectory("fernquill-raid-").FullName;
    RecordStore.Instance.Setup(new GameDatabaseContext());
    foreach (var level in RaidLevel.All())
    {
        var fights = Enumerable.Range(0, battles).Select(seed => level.Play(seed, level.Stage.RecommendPower)).ToList();
        var won = fights.FindAll(fight => fight.Seconds > 0);
        var seconds = won.Select(fight => fight.Seconds).DefaultIfEmpty().Average();
        Console.WriteLine($"level {level.Stage.StageLevel}: {won.Count * 100 / battles} % won at once, after {seconds:0} s;"
            + $" damage {fights.Average(fight => fight.Damage):N0} in {fights.Average(fight => fight.Moves):0} moves; "
            + string.Join(", ", won.GroupBy(fight => fight.Rank).OrderByDescending(rank => rank.Key)
                .Select(rank => $"{rank.Key} {rank.Count() * 100 / battles} %")));
    }
    return 0;
}
var part = int.Parse(args[1]);
var parts = int.Parse(args[2]);
ContentStage.UsesWeakestTeam = args.Contains("weakest");
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

var stages = ContentStage.All().Where(stage => args.Length == 3 || args.Skip(3).Contains(stage.Id.ToString())).ToList();
for (var i = part; i < stages.Count; i += parts)
{
    var stage = stages[i];
    var needed = new List<int>();
    var scores = new List<long>();
    for (var seed = 0; seed < battles; seed++)
    {
        if (stage.Play(seed, stage.ExpectedPower, Unlimited) is { } free) needed.Add(free.Moves);
        if (stage.Play(seed, stage.Parameter.RecommendPower, stage.Parameter.MoveCount) is { } won) scores.Add(won.Score);
    }
    scores.Sort();
    string Within(int moves) => (needed.Count(count => count <= moves) * 100.0 / battles).ToString("0.#");
    long Below(double part) => scores.Count == 0 ? 0 : scores[(int)(part * (scores.Count - 1))];
    Console.WriteLine(string.Join('\t', stage.Id, stage.Parameter.MoveCount,
        string.Join(',', Enumerable.Range(8, 40).Select(Within)), Below(.05), Below(.15), Below(.35), Below(.82)));
}
return 0;
