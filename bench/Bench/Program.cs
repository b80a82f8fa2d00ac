using Bench;
using Bench.Drawing;

// dotnet run -c Release --project bench/Bench [PART OF A NAME]
ICase[] cases =
[
    new BackendRoundTrip(),
    new LargeRanking(),
    new BoardAtRest(),
    new ChainReaction(),
    new PopupSwinging(),
    new SoundMix(),
    new MusicTrack(),
    new TemplateCreation(),
];

var wanted = args.FirstOrDefault() ?? "";
var isWithinBudget = true;
foreach (var one in cases.Where(one => one.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase)))
{
    var time = await one.MeasureAsync();
    isWithinBudget &= time <= one.Budget;
    Console.WriteLine($"{(time <= one.Budget ? "ok  " : "SLOW")} {time,10:0.000} ms of {one.Budget,8:0.###}  {one.Name}");
}
return isWithinBudget ? 0 : 1;
