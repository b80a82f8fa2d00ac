using Shared.Utility;

namespace SharedOutGame.Lottery;

/// <summary>The ports as the game registered them; without them the lottery can't be used.</summary>
public static class LotteryPorts
{
    public static LotteryDataSource DataSource => Resolve<LotteryDataSource>();
    public static LotteryEnvironment Environment => Resolve<LotteryEnvironment>();
    public static LotteryPublishListener PublishListener => Resolve<LotteryPublishListener>();

    static T Resolve<T>() where T : class =>
        Locator.Instance.Resolve<T>() ?? throw new InvalidOperationException($"no {typeof(T).Name}: the lottery isn't set up");
}
