using Shared.Utility;

namespace SharedOutGame.LoginBonus;

/// <summary>
/// Gives the player all bonuses that are due, one after another: grants the reward, saves the
/// progress and shows the popup. Every failure is reported to the game's error handler once.
/// </summary>
public sealed class LoginBonusManager : Singleton<LoginBonusManager>
{
    LoginBonusContext? _context;
    LoginBonusService? _service;
    readonly OneAtATime _receipts = new();

    LoginBonusContext Context => _context ?? throw new InvalidOperationException("the login bonus has not been set up");
    LoginBonusService Service => _service ?? throw new InvalidOperationException("the login bonus has not been set up");

    public void Setup<T>(LoginBonusContext context) where T : IPlayerLoginBonus, new() => Report(context, () =>
    {
        try
        {
            _context = context;
            _service = new LoginBonusService(context.DataSource, context.ResetTime, context.DateTimeFormat);
            _service.CreatePlayerLoginBonuses<T>();
            return true;
        }
        catch (Exception failure)
        {
            throw new LoginBonusSetupException(failure, context, typeof(T));
        }
    });

    public void CreateLocalPeriodLoginBonuses<T>(TimeSpan loginInterval, DateTime now) where T : IPlayerLocalPeriodLoginBonus,
        new() => Report(Context, () =>
    {
        Service.CreateLocalPeriodLoginBonuses<T>(loginInterval, now);
        return true;
    });

    /// <summary>Returns an empty list before the setup.</summary>
    public IReadOnlyList<LoginBonusInfo> GetActiveLoginBonuses(DateTime now) =>
        _service is null ? [] : Report(Context, () => Service.GetActiveLoginBonuses(now));

    /// <param name="validateAt">The time at which all bonuses count as received.</param>
    public Task ReceiveAsync(DateTime validateAt, CancellationToken cancellation) => _receipts.RunAsync(async () =>
    {
        try
        {
            foreach (var due in Service.GetActiveLoginBonuses(validateAt))
            {
                await ReceiveRewardAsync(due, validateAt, cancellation);
                UpdateProgress(due, validateAt);
                var received = Service.GetLoginBonus(due.LoginBonusId, due.PrimaryIndex) with { ReceivedAt = validateAt };
                Context.PopupPresenter.SetupPopup(Context.RewardReceiver, Context.ViewResources, received);
                await Context.PopupPresenter.ShowPopupAsync(received, cancellation);
            }
        }
        catch (Exception failure)
        {
            Context.ErrorHandler.HandleError(failure);
            throw;
        }
    });

    async Task ReceiveRewardAsync(LoginBonusInfo due, DateTime validateAt, CancellationToken cancellation)
    {
        try
        {
            await Context.RewardReceiver.ReceiveLoginBonus(Service.PreviewProgress(due, validateAt), cancellation);
        }
        catch (Exception failure)
        {
            throw new LoginBonusReceiveException(due, failure);
        }
    }

    void UpdateProgress(LoginBonusInfo due, DateTime validateAt)
    {
        try
        {
            Service.UpdateProgress(due, validateAt);
        }
        catch (Exception failure)
        {
            throw new LoginBonusProgressException(due, failure);
        }
        Context.RewardReceiver.ProgressLoginCount(due);
    }

    static T Report<T>(LoginBonusContext context, Func<T> step)
    {
        try
        {
            return step();
        }
        catch (Exception failure)
        {
            context.ErrorHandler.HandleError(failure);
            throw;
        }
    }
}

/// <summary>The methods of the login bonus that the game calls.</summary>
public static class LoginBonusFacade
{
    public static void Setup<T>(LoginBonusContext context) where T : IPlayerLoginBonus,
        new() => LoginBonusManager.Instance.Setup<T>(context);

    /// <param name="sinceLastLogin">After a long absence, the player gets special bonuses.</param>
    public static void Refresh<T>(TimeSpan sinceLastLogin, DateTime now) where T : IPlayerLocalPeriodLoginBonus, new() =>
        LoginBonusManager.Instance.CreateLocalPeriodLoginBonuses<T>(sinceLastLogin, now);

    public static IReadOnlyList<LoginBonusInfo> GetDueBonuses(DateTime now) => LoginBonusManager.Instance.GetActiveLoginBonuses(now);
    public static Task ReceiveDueBonusesAsync(DateTime now, CancellationToken cancellationToken) =>
        LoginBonusManager.Instance.ReceiveAsync(now, cancellationToken);
}
