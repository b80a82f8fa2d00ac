using Ostra;
using Ostra.Desktop;
using Ostra.Stores;

namespace Bench;

/// <summary>The Night Ride in boost time with both bikes, while the player taps the throttle, at 640 x 1136 on one core.</summary>
public sealed class NightRide : ICase
{
    const int EventId = 1;

    public string Name => "night ride, boost time";
    public double Budget => 4;

    public Task<double> MeasureAsync()
    {
        using var game = new HeadlessGame(Directory.CreateTempSubdirectory("bench-ride-").FullName);
        Log.ToConsole = false;
        HeadlessGame.SkipFirstSteps();
        Scenes.Load(SceneNames.OutGameMap);
        HeadlessGame.WaitForMap();
        RecordStore.Instance.Change(IdleAPI.GetOrCreate(EventId), row => row.IsShowOpening = true);
        // Finish the first stops, so that the next one is far away.
        foreach (var stage in (int[])[10, 20]) IdleCurrentLapStageAPI.RecordStage(EventId, 11, stage, 1, isConditionMet: false, isFinished: true);
        SceneNavigator.ChangeScene(new IdleEventTopSceneContext(EventId));
        HeadlessGame.WaitUntil("the ride is on", () => IdleEventModel.Instance.IsDriving);
        EventBus.Instance.Publish(new IdleBoostTimeAdRewardAction());
        return PlayedScreen.MeasureAsync(Name, frame =>
        {
            if (frame % 12 == 0) EventBus.Instance.Publish(new IdleSpeedUpTapAction());
        });
    }
}
