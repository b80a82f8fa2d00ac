namespace Ostra;

/// <summary>How much of what is known of the player whoever shows films may work with.</summary>
public static class DataProcessingOptions
{
    const string LimitedDataUse = "LDU";

    /// <summary>Country and state only count for a limit.</summary>
    public static void Apply(IRewardedAdService service, bool limited, int country, int state)
    {
        if (limited) service.SetDataProcessing([LimitedDataUse], country, state);
        else service.SetDataProcessing([]);
    }
}
