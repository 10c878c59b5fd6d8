namespace Wemble.Foundation;

/// <summary>Builds for the worldwide store ask the player before anything of theirs leaves the device: until then <see cref="Web"/> lets nothing out.</summary>
public sealed class Consent(Run run)
{
    const string Key = "privacy_policy_accepted";  // SAVE: 1 once the player has agreed

    readonly Queue<Action> waiting = [];

    public bool IsGiven => BuildInfo.GetDefault().marketType != MarketType.Google || run.Get<Prefs>().Int(Key) == 1;

    /// <summary>What speaks to others as the game begins; at once where nobody has to be asked.</summary>
    public void WhenGiven(Action work)
    {
        if (IsGiven) work();
        else waiting.Enqueue(work);
    }

    public void Give()
    {
        Stored.Set(Key, true);
        while (waiting.TryDequeue(out var work)) work();
    }
}
