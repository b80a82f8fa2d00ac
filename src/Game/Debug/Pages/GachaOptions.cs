/*
 * Builds a button for each way to draw from each open gacha. Pressing it closes the debug panel,
 * simulates the draws and shows the result in a popup.
 */
namespace Ostra.Debugging;

/// <summary>Simulates many draws of every open gacha, to check them against the published rates.</summary>
public sealed class GachaOptions : OstraDebugOptions
{
    public int PlayCount { get; set; } = 10_000;

    public override DynamicOptionContainer GetDynamicOptionContainer() =>
    [
        .. from gacha in GachaAPI.GetOpenGachas()
           from way in GachaAPI.GetDetailEntriesOfGacha(gacha.GachaId, gacha.GachaType)
           select new DebugButton($"{gacha.Name}: {way.NormalCnt}+{way.FixCnt} ({way.GachaDetailId})", () =>
           {
               OstraDebugger.Instance.Close();
               // PlayCount is read at the press, so a changed value applies without building the
               // buttons again.
               AppServices.PopupProvider.Provide<GachaDebugOutput>().Setup(GachaValidator.Simulate(way, PlayCount));
               return Task.CompletedTask;
           }),
    ];
}
