namespace SharedOutGame.Tallis;

/// <summary>A placeholder for a future feature. Throws if it is used.</summary>
public sealed class ReservedFeatureA : IReservedFeatureA
{
    public void Initialize(IReservedAdapterA adapter) => throw new NotImplementedException();
    public Task Run(CancellationToken cancellation) => throw new NotImplementedException();
}

/// <inheritdoc cref="ReservedFeatureA"/>
public sealed class ReservedFeatureB : IReservedFeatureB
{
    public void Initialize(IReservedAdapterB adapter) => throw new NotImplementedException();
    public Task Run(CancellationToken cancellation) => throw new NotImplementedException();
}
