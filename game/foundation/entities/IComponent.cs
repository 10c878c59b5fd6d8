namespace Wemble.Foundation;

/// <summary>What an entity has of one feature. Made without arguments.</summary>
public interface IComponent
{
    int Lock { get; set; }
}
