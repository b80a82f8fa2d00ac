namespace Kestrune;

/// <summary>
/// The single entry point to the backend: keeps the session, retries after network errors, and renews
/// the session token when the backend refuses it. Set up at each sign-in, and only called from the main thread.
/// </summary>
public static partial class KestruneClient
{
    static KestruneClientConfig? _config;
    static string? _userIdCache;
    static string? _loginTokenCache;
    static string? _tokenCache;
    static Task? _renewal;

    /// <summary>How many sessions there have been: each login or data migration begins one and ends the one before it.</summary>
    static int _sessionCount;

    static KestruneClientConfig Config =>
        _config ?? throw new InvalidOperationException("the backend client has not been set up");

    /// <summary>Logs in, after registering a new account when there are no stored credentials.</summary>
    /// <returns>The credentials to store and to pass the next time.</returns>
    public static async Task<RegisterUserResponse> Setup(
        KestruneClientConfig config, string? userId, string? loginToken, CancellationToken cancellationToken = default)
    {
        _config = config;
        _renewal = null;
        if (!string.IsNullOrEmpty(userId) && !string.IsNullOrEmpty(loginToken))
        {
            _userIdCache = userId;
            _loginTokenCache = loginToken;
        }
        else await RegisterUser(RegisterUserRequest.Default, cancellationToken);
        await Login(LoginRequest.Default, cancellationToken);
        return new RegisterUserResponse(_userIdCache!, _loginTokenCache!);
    }

    public static async Task<RegisterUserResponse> RegisterUser(
        RegisterUserRequest? request, CancellationToken cancellationToken = default)
    {
        var call = new KestruneCall(Config);
        var registration = new InternalRegisterUserRequest(request ?? RegisterUserRequest.Default, Config);
        var response = await RetryIfThrow(call, () => new RegisterUserModel(call).UserRegister(registration, cancellationToken));
        _userIdCache = response.KestruneUserId;
        _loginTokenCache = response.LoginToken;
        return response;
    }

    public static async Task<LoginResponse> Login(LoginRequest? request, CancellationToken cancellationToken = default)
    {
        var call = new KestruneCall(Config);
        return await RetryIfThrow(call, () => LoginOnce(call, request ?? LoginRequest.Default, cancellationToken));
    }

    /// <summary>Forgets the player, whose data is being deleted. Otherwise a late request, such as an entry for the log, would log them in again.</summary>
    public static void EndSession() => _userIdCache = _loginTokenCache = _tokenCache = null;

    public static void DebugSetInvalidToken() => _tokenCache = "InvalidToken";

    static async Task<LoginResponse> LoginOnce(KestruneCall call, LoginRequest request, CancellationToken cancellationToken)
    {
        var policy = new LoginablePolicy(_userIdCache, _loginTokenCache);
        var response = await new LoginModel(call).Login(policy, request, cancellationToken);
        CheckUser(response, policy.UserId);
        BeginSession(response);
        return response;
    }

    static Task<TResponse> CallWithSession<TResponse>(
        Func<KestruneCall, UpdatablePolicy, Task<TResponse>> operation, bool mayChangeUser = false, RequestIdentity? identity = null)
        where TResponse : ISessionResponse
    {
        var call = new KestruneCall(Config, identity);
        return RetryIfThrow(call, async () =>
        {
            var policy = new UpdatablePolicy(_userIdCache, _tokenCache);
            var session = _sessionCount;
            var response = await operation(call, policy);
            CheckUser(response, mayChangeUser ? response.KestruneUserId : policy.UserId);
            if (mayChangeUser) BeginSession(response);
            // Answers can be late, above all those to log entries. After another login, their token is outdated and must not replace the new one.
            else if (session == _sessionCount) _tokenCache = response.Token;
            return response;
        });
    }

    /// <summary>
    /// A damaged answer is decrypted to other text without an error. Stored as the session's
    /// user, it would lock the player out, so an answer must name the user who asked.
    /// </summary>
    static void CheckUser(ISessionResponse response, string? expectedUserId)
    {
        if (string.IsNullOrEmpty(response.KestruneUserId) || response.KestruneUserId != expectedUserId)
            throw new FormatException("the answer does not belong to this session");
    }

    static void BeginSession(ISessionResponse response)
    {
        _userIdCache = response.KestruneUserId;
        _tokenCache = response.Token;
        _sessionCount++;
    }

    /// <summary>Logs in again. Each login ends the session before it, so calls that were refused together share one login.</summary>
    static Task RenewAsync(KestruneClientConfig config, string? refusedToken)
    {
        if (_tokenCache != refusedToken) return Task.CompletedTask;
        if (_renewal is { IsCompleted: false }) return _renewal;
        // No retries here: a failed login counts as a failed attempt of the caller, so renewals cannot nest.
        _renewal = LoginOnce(new KestruneCall(config), LoginRequest.Default, CancellationToken.None);
        return _renewal;
    }

    static async Task<T> RetryIfThrow<T>(KestruneCall call, Func<Task<T>> getTargetTask)
    {
        var maxRetryCount = call.Config.MaxRetryCount;
        var interval = call.Config.RetryIntervalMilliseconds;
        var logger = call.Config.Logger;
        var retryCount = maxRetryCount;
        var needTokenUpdate = false;
        string? token = null;
        while (true)
        {
            try
            {
                if (needTokenUpdate)
                {
                    await RenewAsync(call.Config, token);
                    needTokenUpdate = false;
                }
                token = _tokenCache;
                return await getTargetTask();
            }
            catch (OperationCanceledException)
            {
                // The caller has cancelled, but the backend may have carried out the request already.
                call.RememberUnanswered();
                throw;
            }
            catch (KestruneException answer) when (answer.IsRefusal)
            {
                throw;
            }
            catch (Exception failure) when (retryCount < 1 || failure is KestruneException { ErrorType: not ErrorType.TokenError })
            {
                call.RememberUnanswered();
                throw;
            }
            catch (KestruneException)
            {
                retryCount--;
                await Task.Delay(interval);
                needTokenUpdate = true;
                logger.Warning($"Token不一致のためリトライ:{maxRetryCount - retryCount} (another token, asking again)");
            }
            catch (KestruneInvalidParameterException)
            {
                needTokenUpdate = true;
                retryCount--;
                logger.Warning("Token未取得のためリトライ (no token yet, asking again)");
            }
            catch (TransportException)
            {
                retryCount--;
                await Task.Delay(interval);
                logger.Warning($"通信エラーのためリトライ:{maxRetryCount - retryCount} (no connection, asking again)");
            }
            catch (Exception failure)
            {
                call.RememberUnanswered();
                throw new KestruneUnknownException(call.Tracker.ToStringLastTrack(), failure);
            }
        }
    }
}
