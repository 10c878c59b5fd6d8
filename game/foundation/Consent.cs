namespace Wemble.Foundation;

/// <summary>
/// The player's consent to the privacy policy. Builds for the worldwide store ask for it first: until the player agrees, <see cref="Web"/>
/// sends no requests. Other builds don't ask.
/// </summary>
public sealed class Consent(Run run)
{
    const string Key = "privacy_policy_accepted";  // SAVE: 1 once the player has agreed

    readonly Queue<Action> waiting = [];

    public bool IsGiven => BuildInfo.GetDefault().marketType != MarketType.Google || run.Get<Prefs>().Int(Key) == 1;

    /// <summary>
    /// Runs the action as soon as the player has agreed, or at once if nobody has to ask. For everything that contacts a server at the
    /// start of the game.
    /// </summary>
    public void WhenGiven(Action action)
    {
        if (IsGiven) action();
        else waiting.Enqueue(action);
    }

    public void Give()
    {
        Stored.Set(Key, true);
        while (waiting.TryDequeue(out var action)) action();
    }
}
