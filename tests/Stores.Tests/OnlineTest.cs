namespace Ostra.Tests;

/// <summary>A player who is signed in, with a connection that can fail at any step. What a test does runs on the game's loop.</summary>
public abstract class OnlineTest : StoresTest
{
    protected static CurrencyWalletStore Wallet => CurrencyWalletStore.Instance;

    protected static void Play(Func<Task> play) => Loop.Run(PlayAsync(play));

    static async Task PlayAsync(Func<Task> play)
    {
        await Connect();
        await play();
    }

    protected static async Task Connect()
    {
        GameApi.Instance.Setup(BackendConnection.Settings() with { MaxRetryCount = 0 }, new ApiErrorHandler(), null);
        await GameApi.Instance.RegisterOrLoginServer();
        Wallet.Initialize();
        await GameApi.Instance.FetchUserInformation();
    }
}
