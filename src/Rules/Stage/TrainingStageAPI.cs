namespace Ostra;

/// <summary>How many challenges of each kind of training the player has used today, and how many they got back by paying or watching ads.</summary>
public static class TrainingStageAPI
{
    public static IReadOnlyList<PlayerTrainingStageRecord> GetAll() => Player.PlayerTrainingStageList;

    public static PlayerTrainingStageRecord GetOrCreate(TrainingStageKind type) =>
        Player.PlayerTrainingStageList.Find(row => row.TrainingStageType == $"{type}") ?? Create(type);
    public static PlayerTrainingStageRecord Create(TrainingStageKind type) =>
        Store.Add(new PlayerTrainingStageRecord { TrainingStageType = $"{type}" });

    public static void UseChallenge(TrainingStageKind type, int times = 1) =>
        Store.Change(GetOrCreate(type), row => row.ChallengeCount += times);
    public static void ReturnChallenge(TrainingStageKind type) =>
        Store.Change(GetOrCreate(type), row => row.ChallengeCount = Math.Max(0, row.ChallengeCount - 1));

    // These methods give back a used challenge, for which the player has watched an ad or paid.

    public static void ConvertChallengeToMovie(TrainingStageKind type) => Store.Change(GetOrCreate(type), row =>
    {
        row.ChallengeCount = Math.Max(0, row.ChallengeCount - 1);
        row.MovieChallengeCount++;
    });

    public static void ConvertChallengeToCoin(TrainingStageKind type) => Store.Change(GetOrCreate(type), row =>
    {
        row.ChallengeCount = Math.Max(0, row.ChallengeCount - 1);
        row.CoinChallengeCount++;
    });

    public static void ResetAll() => Store.ChangeList(Player.PlayerTrainingStageList, row =>
    {
        row.ChallengeCount = 0;
        row.MovieChallengeCount = 0;
        row.CoinChallengeCount = 0;
    });
}
