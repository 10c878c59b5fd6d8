namespace Wemble.Host;

/// <summary>Who has the keyboard alone: a field.</summary>
public interface ITypist
{
    void Type(string letters);
    void Press(EditKey key);

    /// <summary>Another one has the keyboard now.</summary>
    void Deactivate();
}
