namespace Kestrune;

public enum MigratePlatformId
{
    IOS = 1,
    Android = 2,
}

/// <summary>Why a caller may refuse a migration that the backend knows.</summary>
public enum DataMigrationErrorType
{
    MigrationCountValidateError = 1,
    PlatformValidateError = 2,
}

/// <summary>Base class of the operations that move an account between devices.</summary>
public abstract class MigrateBaseDomainDecorator<TRequest, TResponse>(TRequest request, Encryptor encryptor, UpdatablePolicy policy)
    : PolicyBaseDomainDecorator<UpdatablePolicy, TRequest, TResponse>(request, encryptor, policy)
{
    /// <summary>Adds the platform. There is no id for desktops, so this client always registers as an Android device.</summary>
    protected RequestForm MarshalMigrationPlatformId(RequestForm form) =>
        form.Bound(RequestParamKey.Mpt, Policy.Token, (int)MigratePlatformId.Android);
}
