namespace Wemble.ContentBuilder;

/// <summary>Something outside the content stops the build; the message says in one sentence what to do.</summary>
sealed class BuildException(string message) : Exception(message)
{
    /// <summary>What a person can do something about, also when it comes from several threads at once.</summary>
    public static string? ReasonOf(Exception e) =>
        e is AggregateException many ? many.Flatten().InnerExceptions.Select(ReasonOf).FirstOrDefault(reason => reason != null) : (e as BuildException)?.Message;
}
