/*
 * Feeds the same seven rows to each listed query and expects rows 1 to 4 back. Cases maps a name
 * to a delegate that stores the rows in one master list, runs its query and yields ids; xUnit
 * calls the test once per name. Rows builds the entities from Terms. The master lists and
 * AppVersionCheck.Current are static, so a case replaces the list that it needs and the test puts
 * the version back.
 */
namespace Ostra;

/// <summary>Dozens of queries return only rows that are open now and for this client version. All have to follow the same rule.</summary>
public sealed class OpenMasterRowsTests : RulesTest
{
    /// <summary>Only the first four are open now.</summary>
    static readonly (string Start, string End, string Version)[] Terms =
    [
        ("0", "0", "null"),
        ("2026-6-15 12:00:00", "0", "1.0.0"),
        ("0", "2026-6-15 12:00:00", ""),
        ("2026-1-1 0:00:00", "2026-12-31 23:59:59", "2.5.0"),
        ("2026-6-15 12:00:01", "0", "1.0.0"),
        ("0", "2026-6-15 11:59:59", "1.0.0"),
        ("2026-1-1 0:00:00", "2026-12-31 23:59:59", "2.5.1"),
    ];

    /// <summary>
    /// Evaluated on access, not during class initialisation, so Cases is filled by then. With an
    /// initialiser instead, this would run before the one below and meet null.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Keys];

    /// <summary>
    /// Rows fills in only the id, the dates and the versions. Queries that filter by a key are
    /// therefore asked for 0, the default of an int.
    /// </summary>
    static readonly Dictionary<string, Func<IEnumerable<int>>> Cases = new()
    {
        ["characters"] = Case<CharacterEntity>(rows => Master.Outgame.CharacterList = rows, CharacterMasterAPI.GetAvailableCharacterEntities),
        ["costumes"] = Case<AnotherCostumeEntity>(rows => Master.Outgame.AnotherCostumeList = rows, AnotherCostumeMasterAPI.GetAvailableAnotherCostumeEntities),
        ["voices"] = Case<MainSkillVoiceEntity>(rows => Master.Outgame.MainSkillVoiceList = rows, () => MainSkillVoiceMasterAPI.GetVoicesOf(0)),
        ["limit breaks"] = Case<LimitBreakPersonalConditionEntity>(
            rows => Master.Outgame.LimitBreakPersonalConditionList = rows, () => TargetItemAPI.GetItems(0, 0)),
        ["banners"] = Case<BannerEntity>(rows => Master.Outgame.BannerList = rows, () => BannerAPI.GetShownBannerEntities(0)),
        ["helps"] = Case<HelpEntity>(rows => Master.Outgame.HelpList = rows, HelpAPI.GetAvailableHelps),
        ["tutorials"] = Case<TutorialOutgameEntity>(rows => Master.Tutorial.TutorialOutgameList = rows, () => TutorialMasterAPI.GetPages(0)),
        ["campaigns of missions"] = Case<LimitedMissionBaseEntity>(
            rows => Master.Mission.LimitedMissionBaseList = rows, MissionAPI.GetAvailableLimitedMissionEntities),
        ["training"] = Case<TrainingStageBaseEntity>(
            rows => Master.TrainingStage.TrainingStageBaseList = rows, TrainingStageMasterAPI.GetOpenTrainingStageTypes),
        ["special stages"] = Case<SpecialStageBaseEntity>(
            rows => Master.TrainingStage.SpecialStageBaseList = rows, SpecialStageMasterAPI.GetOpenSpecialStageBases),
        ["compensations"] = () =>
        {
            Master.Outgame.CompensationList = Rows<CompensationEntity>();
            return CompensationMasterAPI.GetAvailableCompensations().Select(gift => gift.RewardId);
        },
        ["maps"] = () =>
        {
            Master.Map.MapList1 = Rows<MapEntity>();
            return MapMasterAPI.GetAvailableMaps(1, CountryType.Japan).Select(map => map.Id);
        },
    };

    /// <summary>
    /// Gives back a delegate, so the rows are stored and queried only when the test calls it, after
    /// the client version is set.
    /// </summary>
    static Func<IEnumerable<int>> Case<T>(Action<List<T>> put, Func<IEnumerable<T>> ask) where T : class, IMasterEntity, new() => () =>
    {
        put(Rows<T>());
        return ask().Select(row => row.Id);
    };

    static List<T> Rows<T>() where T : class, IMasterEntity, new() =>
    [
        .. Terms.Select((term, place) =>
        {
            var row = new T { Id = place + 1 };
            // T is known only as an IMasterEntity, so the columns are found by name. A type that
            // lacks one fails with a null reference.
            void Set(string column, string value) => typeof(T).GetProperty(column)!.SetValue(row, value);
            Set("StartDate", term.Start);
            Set("EndDate", term.End);
            Set("VersionAndroid", term.Version);
            // Out of reach for client 2.5.0: a query that read this column instead of
            // VersionAndroid would lose the rows expected to be open.
            Set("VersionIos", "99.0.0");
            return row;
        }),
    ];

    [Theory, MemberData(nameof(Names))]
    public void Only_rows_whose_period_and_client_version_fit_are_open(string name)
    {
        var current = AppVersionCheck.Current;
        try
        {
            AppVersionCheck.Current = "2.5.0";
            // The ids come from a lazy Select. Assert.Equal enumerates them here, while the
            // version is still 2.5.0.
            Assert.Equal([1, 2, 3, 4], Cases[name]());
        }
        finally
        {
            AppVersionCheck.Current = current;
        }
    }
}
