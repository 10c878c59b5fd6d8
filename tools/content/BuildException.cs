namespace Wemble.ContentBuilder;

/// <summary>Something outside the content stops the build; the message says in one sentence what to do.</summary>
sealed class BuildException(string message) : Exception(message);
