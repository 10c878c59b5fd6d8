namespace Wemble.Foundation;

/// <summary>The data that a feature stores for an entity. The class needs a constructor without parameters.</summary>
public interface IComponent
{
    /// <summary>Every component has this number, but no code uses it.</summary>
    int Lock { get; set; }
}
