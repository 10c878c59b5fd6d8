namespace Wemble.Foundation;

/// <summary>
/// The player's consent to the privacy policy. Builds for the worldwide store ask for it first: until the player agrees, <see cref="Web"/>
/// sends no requests. Other builds don't ask.
/// </summary>
public sealed class Consent(Run run)
{
    const string Key = "privacy_policy_accepted";  // SAVE: 1 once the player has agreed

    readonly Queue<Action> waitingActions = [];

    /// <summary>Always true in builds that don't ask.</summary>
    public bool IsGiven => BuildInfo.GetDefault().marketType != MarketType.Google || run.Get<Prefs>().Int(Key) == 1;

    /// <summary>
    /// Runs the action at once if the consent is given, otherwise as soon as the player agrees. For everything that contacts a server at
    /// the start of the game.
    /// </summary>
    public void WhenGiven(Action action)
    {
        if (IsGiven) action();
        else waitingActions.Enqueue(action);
    }

    public void Give()
    {
        Stored.Set(Key, true);
        while (waitingActions.TryDequeue(out var action)) action();
    }
}
