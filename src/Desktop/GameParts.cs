using System.Reflection;
using LocalBackend;
using Ostra.Data;
using Packer;
using Shared.UI;

namespace Ostra.Desktop;

/// <summary>Sets up what every run of the game needs, with or without a window.</summary>
public static class GameParts
{
    /// <summary>Registers all components that templates can name.</summary>
    public static void RegisterComponents() =>
        ComponentRegistry.Register(typeof(CommonButton).Assembly, typeof(SharedOutGame.Common.BasePopup).Assembly, Assembly.Load("Stores"),
            Assembly.Load("Game"));

    /// <summary>The backend that runs inside the game, with its state in the player's folder.</summary>
    public static Backend StartBackend()
    {
        var backend = new Backend(new BackendSettings
        {
            DataFolder = Files.Path("town"), DownloadFolder = DeliveredContent.Ensure(), Time = TimeUtility.Device,
        });
        BackendConnection.RestoredFrom = backend.Data.State.RestoredFrom;
        return backend;
    }

    /// <summary>Sends the game's requests to this backend.</summary>
    public static void Connect(BackendHandler backend)
    {
        BackendConnection.Handler = new EmbeddedHost(BackendConnection.EmbeddedHostName, backend);
        BackendConnection.RunWhileStopped = backend.RunWhileStoppedAsync;
    }
}
