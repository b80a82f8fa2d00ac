namespace Ostra;

/// <summary>Tells the ad service how far it may use the player's data.</summary>
public static class DataProcessingOptions
{
    const string LimitedDataUse = "LDU";

    /// <summary>Sets or lifts the limit on data use. Country and state only matter with a limit.</summary>
    public static void Apply(IRewardedAdService service, bool limited, int country, int state)
    {
        if (limited) service.SetDataProcessing([LimitedDataUse], country, state);
        else service.SetDataProcessing([]);
    }
}
