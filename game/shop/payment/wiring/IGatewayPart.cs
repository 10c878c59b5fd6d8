namespace Wemble.Shop;

/// <summary>A part of a gateway may listen to its store's events.</summary>
public interface IGatewayPart
{
    void RegisterListeners() { }
    void UnRegisterListeners() { }
}
