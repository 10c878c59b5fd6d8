namespace Wemble.Tournaments;

/// <summary>
/// The end of a contest by this computer's clock. The clock may be fast: if the server says that the contest is still running after its
/// end, the end moves to an hour from now. After that hour the game asks the server again.
/// </summary>
/// <param name="readAnnouncedEnd">Reads the end time that the server has announced.</param>
sealed class ContestEnd(Run run, Func<DateTimeOffset?> readAnnouncedEnd)
{
    static readonly TimeSpan extension = TimeSpan.FromHours(1);

    DateTimeOffset? extendedAt;

    public DateTimeOffset? ExpectedEnd
    {
        get
        {
            var now = run.Clock.Utc;
            bool isExtended = extendedAt <= now && now <= extendedAt + extension;
            return isExtended ? extendedAt + extension : readAnnouncedEnd();
        }
    }

    /// <summary>
    /// Called when the server says that the contest is still running. If it's over by this computer's clock, it now ends in an hour. A
    /// contest without a known end counts as over.
    /// </summary>
    public void ExtendIfOver()
    {
        var end = readAnnouncedEnd();
        if (end == null || run.Clock.Utc >= end) extendedAt = run.Clock.Utc;
    }

    /// <summary>Removes the later end before the next contest.</summary>
    public void Reset() => extendedAt = null;
}
