namespace Wemble.Foundation;

/// <summary>The data that a feature stores for an entity. The class needs a constructor without parameters.</summary>
public interface IComponent
{
    int Lock { get; set; }
}
