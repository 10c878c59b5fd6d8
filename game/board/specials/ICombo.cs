namespace Wemble.Board;

/// <summary>What touching specials turn into.</summary>
public interface ICombo
{
    void Launch(ChainInfo chain);
}
