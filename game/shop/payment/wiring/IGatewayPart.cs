namespace Wemble.Shop;

/// <summary>A part of a payment gateway that can listen to the events of its store's library.</summary>
public interface IGatewayPart
{
    void RegisterListeners() { }
    void UnRegisterListeners() { }
}
