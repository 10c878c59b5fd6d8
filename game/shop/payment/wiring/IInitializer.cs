namespace Wemble.Shop;

public interface IInitializer : IGatewayPart
{
    Task<InitializationResult> InitializeInternal();
    bool IsInitialized();
}

public sealed record InitializationResult(bool IsSuccess, string Reason = "");

/// <summary>For gateways that have nothing to connect to.</summary>
public sealed class AlwaysReadyInitializer : IInitializer
{
    public Task<InitializationResult> InitializeInternal() => Task.FromResult(new InitializationResult(true));
    public bool IsInitialized() => true;
}
