using System.Reflection;
using LocalBackend;
using Ostra.Data;
using Packer;
using Shared.UI;

namespace Ostra.Desktop;

/// <summary>What every run of the game is put together from, with a window or without one.</summary>
public static class GameParts
{
    /// <summary>Everything that templates may name.</summary>
    public static void RegisterComponents() =>
        Components.Register(typeof(CommonButton).Assembly, typeof(SharedOutGame.Common.BasePopup).Assembly, Assembly.Load("Stores"),
            Assembly.Load("Game"));

    /// <summary>The backend that runs inside the game, with its state in the player's folder.</summary>
    public static Backend StartBackend()
    {
        var backend = new Backend(new BackendSettings
        {
            DataFolder = Files.Path("town"), DownloadFolder = DeliveredContent.Ensure(), Time = TimeUtility.Device,
        });
        BackendConnection.MendedFrom = backend.Town.State.MendedFrom;
        return backend;
    }

    /// <summary>Lets that backend answer the game's requests.</summary>
    public static void Connect(BackendHandler backend)
    {
        BackendConnection.Handler = new EmbeddedHost(BackendConnection.InnerHost, backend);
        BackendConnection.WithoutInner = backend.WithoutAsync;
    }
}
