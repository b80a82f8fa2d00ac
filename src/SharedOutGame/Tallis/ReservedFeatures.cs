namespace SharedOutGame.Tallis;

/// <summary>A place in the gate that no feature has taken yet; setting it up tells so.</summary>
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
