namespace Wemble.Host;

/// <summary>A text field. While it is active, it gets all text, and all keys except F12.</summary>
public interface ITypist
{
    void Type(string letters);
    void Press(EditKey key);

    /// <summary>Called when another field becomes active.</summary>
    void Deactivate();
}
