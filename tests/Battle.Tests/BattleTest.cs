namespace Ostra.InGame;

/// <summary>The models of a battle are singletons: one test at a time, each with new ones.</summary>
[Collection("one by one")]
public abstract class BattleTest
{
    protected BattleTest()
    {
        Log.ToConsole = false;
        Loop.Reset();
        Singletons.ForgetAll();
        BattleContent.Load();
        Dice.Shared.Seed(1);
    }

    protected static void Publish<T>(T message) => EventBus.Instance.Publish(message);

    protected static List<T> Heard<T>()
    {
        var heard = new List<T>();
        EventBus.Instance.Register<T>(heard.Add);
        return heard;
    }
}
