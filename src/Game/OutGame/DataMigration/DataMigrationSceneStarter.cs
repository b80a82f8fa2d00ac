using Ostra.Stores;

namespace Ostra.OutGame.DataMigration;

/// <summary>Moves the game to another device. Opens on top of the title screen.</summary>
public sealed class DataMigrationSceneStarter : OstraSceneStarter<DataMigrationSceneContext>
{
    DataMigrationRootView _rootView = null!;

    protected override bool WatchesBackground => false;
    protected override DataMigrationSceneContext CreateDefaultContext() => new();

    protected override void OnLaunch()
    {
        _rootView.Setup();
        EventBus.Instance.Publish(new DataMigrationCommandAction(DataMigrationCommand.ShowAgreementPopup));
    }
}

public sealed class DataMigrationRootView : SimpleRootView;
