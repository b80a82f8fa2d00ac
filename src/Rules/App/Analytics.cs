using System.Globalization;
using Shared.Utility;

namespace Ostra;

/// <summary>Where the game tells how it is played. None is built in; the start registers one if the deployment has it.</summary>
public interface IAnalyticsService
{
    void SendDesignEvent(string id);
    /// <param name="token">Names the event for the service that measures campaigns.</param>
    void SendAttributionEvent(string token);
}

/// <summary>The steps of the first run as they are reported. Their names are part of the events.</summary>
public enum TutorialAnalyticsStep
{
    None = 0, Term = 1, ResourceDownload = 2, Story = 3, InputUserName = 4, StartArea = 5, MapCharaLine = 6, Stage1_1 = 7, Stage1_2 = 8, Stage1_3 = 9,
    GachaCharacter = 10, GachaSupport = 11, DeckEdit = 12, Complete = 13,
}

/// <summary>One operation for each moment that is reported. What goes wrong there never disturbs the game.</summary>
public static partial class Analytics
{
    const int CharacterCountEvent = 4, TeamRankEvent = 5, ShopAppealEvent = 6;

    public static void Tutorial(TutorialAnalyticsStep step) => SendDesignEvent("Tutorial", $"{step}");
    public static void CountryTutorialComplete(CountryType country) => SendDesignEvent("CountryTutorialComplete", $"{country}");
    public static void GachaStamp(int gachaStampId, int count) => SendDesignEvent("GachaStamp", Digits4(gachaStampId), Digits4(count));
    public static void StepUpGachaCount(int gachaId, int step) => SendDesignEvent("StepUpGachaCount", gachaId.ToString(CultureInfo.InvariantCulture), step.ToString(CultureInfo.InvariantCulture));
    public static void GachaStampSelectChara(int characterId, int gachaStampId) => SendDesignEvent("GachaStampSelectChara", Digits4(characterId), Digits4(gachaStampId));
    public static void PlayGacha(int gachaId, GachaPlayKind kind) => SendDesignEvent("PlayGacha", Digits4(gachaId), $"{kind}");

    public static void TrackCharacterCount(int count) => Track(CharacterCountEvent, count);

    /// <param name="level">Of the team's rank.</param>
    public static void TrackLevelReached(int level) => Track(TeamRankEvent, level);

    /// <summary>An offer of this product was shown.</summary>
    public static void TrackShopPurchase(int iapId) => Track(ShopAppealEvent, iapId);

    /// <summary>Only the numbers that a campaign asks for.</summary>
    static void Track(int kind, int value)
    {
        if (DataContainers.Instance.Outgame.AdjustList?.Find(row => row.TargetEventId == kind && row.Value == value) is { } reached)
            Send(service => service.SendAttributionEvent(reached.AdjustEventId));
    }

    public static void SendDesignEvent(params string[] parts) => Send(service => service.SendDesignEvent(string.Join(':', parts)));

    static string Digits4(int number) => number.ToString("D4", CultureInfo.InvariantCulture);

    static void Send(Action<IAnalyticsService> send)
    {
        if (Locator.Instance.Resolve<IAnalyticsService>() is not { } service) return;
        try
        {
            send(service);
        }
        catch (Exception unsent)
        {
            Log.Warning($"not reported: {unsent.Message}");
        }
    }
}
