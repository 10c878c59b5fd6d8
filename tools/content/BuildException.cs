namespace Wemble.ContentBuilder;

/// <summary>
/// Thrown when something outside the content folder stops the build, like a missing program. The message tells the user what to do.
/// </summary>
sealed class BuildException(string message) : Exception(message)
{
    /// <returns>
    /// The message of a <see cref="BuildException"/>, also if parallel jobs have wrapped it in an <see cref="AggregateException"/>.
    /// Null for any other exception.
    /// </returns>
    public static string? ReasonOf(Exception e)
    {
        if (e is not AggregateException aggregate) return (e as BuildException)?.Message;
        return aggregate.Flatten().InnerExceptions.Select(ReasonOf).FirstOrDefault(reason => reason != null);
    }
}
