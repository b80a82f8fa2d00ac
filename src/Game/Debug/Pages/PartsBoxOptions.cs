namespace Ostra.Debugging;

/// <summary>Simulates opening many of the boxes of bike parts that come with packs.</summary>
public sealed class PartsBoxOptions : OstraDebugOptions
{
    public int PlayCount { get; set; } = 10_000;

    public override DynamicOptionContainer GetDynamicOptionContainer() =>
    [
        .. from pack in ShopPackMasterAPI.GetRows()
           where pack.IapId != 0 && pack.IsOpen()
           from item in IapProductAPI.GetProductItems(pack.IapId)
           where item.Type == ItemType.ImmediatePartsGacha
           select new DebugButton($"{pack.Name} ({pack.ShopPackId})", () =>
           {
               var gachaId = item.Id;
               var (normal, fix) = GachaValidator.SimulateBox(gachaId, PlayCount);
               OstraDebugger.Instance.Close();
               AppServices.PopupProvider.Provide<PartsBoxGachaDebugOutput>().Setup(normal, fix, pack.ShopPackId, gachaId, PlayCount);
               return Task.CompletedTask;
           }),
    ];
}
