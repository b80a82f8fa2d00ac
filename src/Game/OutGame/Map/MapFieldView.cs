using Ostra.Stores;

namespace Ostra.OutGame.Map;

/// <summary>The home map. Once it is drawn it shows what has happened since the player was here last.</summary>
public partial class MapFieldView : FieldView
{
    public override void Setup()
    {
        var map = MapStore.Instance;
        map.FieldDataLoaded.Take(1).Subscribe(field => Node.Run(async () =>
        {
            await BuildField(field, "Normal", "Map");
            EventBus.Instance.Publish(new RefreshMapProgressAction());
        })).AddTo(this);
        map.ProgressUpdated.Take(1).Subscribe(progress => Node.Run(() => PresentProgress(progress))).AddTo(this);
        map.SecretStageUnlocked.Take(1).Subscribe(isUnlocked => Node.Run(() => EnableNodes(isUnlocked))).AddTo(this);
        // Two quick taps can request the details twice before the first popup is open.
        map.StageDetailReady.Where(_ => !PopupProvider.Instance.HasPopup).Subscribe(ShowStageDetailPopup).AddTo(this);
        map.SkillDetailReady.Subscribe(ShowEnemyStatusPopup).AddTo(this);
        map.RankProgressReady.Subscribe(ShowBonusStagePopup).AddTo(this);
        map.NewCountryNotice.Subscribe(ShowCountryUnlockPopup).AddTo(this);
    }
}
