namespace Wemble.Shop;

/// <summary>The part of a gateway that connects to the store.</summary>
public interface IInitializer : IGatewayPart
{
    Task<InitializationResult> InitializeInternal();
    bool IsInitialized();
}

public sealed record InitializationResult(bool IsSuccess, string Reason = "");

/// <summary>For gateways that needn't connect to anything.</summary>
public sealed class AlwaysReadyInitializer : IInitializer
{
    public Task<InitializationResult> InitializeInternal() => Task.FromResult(new InitializationResult(true));
    public bool IsInitialized() => true;
}
