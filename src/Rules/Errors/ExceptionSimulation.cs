/*
 * Game steps call a Simulate method with their own code, and the call throws only if that code
 * equals SelectedCode on the shared instance. Each method builds the exception type that its
 * feature uses, so the failure takes the same path through the error handling as a real one. Codes
 * without a case of their own end in MakeOtherException.
 */
using System.Diagnostics;
using Kestrune;
using Shared.Utility;

namespace Ostra;

/// <summary>Makes the step with the selected code fail, so that developers see what players would. In release builds, all calls are left out.</summary>
public sealed class ExceptionSimulation : Singleton<ExceptionSimulation>
{
    const string Prefix = "ExceptionSimulation.";

    /// <summary>
    /// SimulateHideout looks up names by code without a check, so each code in its ranges 11101 to
    /// 11108 and 12003 to 12007 needs an entry here.
    /// </summary>
    static readonly Dictionary<int, string> HideoutSteps = new()
    {
        [11101] = "HideoutFailInitializeOwnedHideoutCharacterMismatch",
        [11102] = "HideoutFailInitializeOwnedPlayerCharacterMismatch",
        [11103] = "HideoutFailInitializeOwnedLayoutableCharacterMismatch",
        [11104] = "HideoutFailInitializeOwnedCharacterEntityMismatch",
        [11105] = "HideoutFailInitializeOwnedFurnitureEntityMismatch",
        [11106] = "HideoutFailInitializeOwnedLayoutableFurnitureEntityMismatch",
        [11107] = "HideoutFailInitializeOwnedBackGroundEntityMismatch",
        [11108] = "HideoutFailInitializeOwnedLayoutableBackGroundEntityMismatch",
        [12003] = "HideoutSocialFailSendLike",
        [12004] = "HideoutSocialFailUpdateTrendAndFriendUserStatus",
        [12005] = "HideoutSocialFailFetchRecommendUser",
        [12006] = "HideoutSocialFailReceiveLikeReward",
        [12007] = "HideoutSocialFailGetReceivedLikeInformation",
    };

    /// <summary>The steps that fail with the codes 40002 to 40007 (marathon) and 50002 to 50007 (raid).</summary>
    static readonly string[] EventSteps =
        ["FailRegisterRanking", "FailSendRanking", "FailFetchRankingUserInformation", "FailFetchRankingFriendList",
            "FailFetchRankingUserList", "FailParseSendScoreLimit"];

    /// <summary>The code of the step that is to fail, or 0.</summary>
    public int SelectedCode { get; set; }

    /// <summary>
    /// 0 means that nothing is selected, so a step that passes 0 must not match it.
    /// </summary>
    static bool IsSelected(int code) => code != 0 && code == Instance.SelectedCode;

    /// <summary>
    /// Returns normally unless the code is selected. Only 11301 uses the follow-up action that the
    /// caller passes.
    /// </summary>
    [Conditional("DEBUG")]
    public static void SimulateHideout(int code, FollowUpAction followUp)
    {
        if (!IsSelected(code)) return;
        throw code switch
        {
            >= 11101 and <= 11108 => new HideoutInitializeException(Prefix + HideoutSteps[code]),
            11301 => new HideoutResourceException(Prefix + "HideoutResourceError", followUp),
            >= 11401 and <= 11405 => new HideoutLocationException($"{code}", new InvalidOperationException("シュミレーション")),
            >= 12003 and <= 12007 =>
                new SocialException(code, "シュミレーションエラー", Prefix + HideoutSteps[code], new InvalidOperationException("test")),
            _ => MakeOtherException(code),
        };
    }

    /// <summary>
    /// Passes 40000 as the base from which the step is counted, so 40002 is step 2. The lambda lets
    /// marathon and raid share the selection of the failure.
    /// </summary>
    [Conditional("DEBUG")]
    public static void SimulateMarathon(int code, FollowUpAction followUp)
    {
        if (IsSelected(code))
            throw MakeEventException(code, 40000, "Marathon", "マラソンテストエラー", followUp,
                static (id, title, message, way) => new MarathonException(id, title, message, way));
    }

    [Conditional("DEBUG")]
    public static void SimulateRaid(int code, FollowUpAction followUp)
    {
        if (IsSelected(code))
            throw MakeEventException(code, 50000, "Raid", "レイドテストエラー", followUp,
                static (id, title, message, way) => new RaidException(id, title, message, way));
    }

    /// <summary>
    /// Picks the failure by its distance from the event's first code. Steps 0 and 1 both report the
    /// first code and keep the caller's follow-up. Steps 2 to 7 report their own code and always
    /// lead to the title; their names start at index 0, so 50004 is step 4 and takes EventSteps[2].
    /// Code 20004 lies outside both events and stands for a backend error.
    /// </summary>
    static Exception MakeEventException(int code, int first, string name, string title, FollowUpAction followUp,
        Func<string, string, string, FollowUpAction, Exception> make) => (code - first) switch
        {
            0 => make($"{first}", title, Prefix + name, followUp),
            1 => make($"{first}", title, Prefix + name + "Unknown", followUp),
            >= 2 and <= 7 and var step => make($"{code}", title, Prefix + name + EventSteps[step - 2], FollowUpAction.GotoTitle),
            _ => code == 20004 ? new KestruneException(code, title) : MakeOtherException(code),
        };

    static InvalidOperationException MakeOtherException(int code) => new($"{code}の汎用シュミレーション例外 (a failure for trying out)");
}
