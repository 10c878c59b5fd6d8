namespace Wemble.LocalServices;

/// <summary>
/// Protects the forms of the server's pages. Each form has a secret value that can be used once. Pages of other sites can send forms to
/// this server too, but they don't know such a value.
/// </summary>
sealed class Forms(World world)
{
    public const string FieldName = "once";

    const int MaxUnused = 2000;

    readonly List<string> unusedValues = [];

    public static PageRefusal OldFormRefusal => new(403, "Server/PageIsOld");

    /// <summary>
    /// Makes the secret value for a new form. The server accepts each value once. If too many forms were never sent, the oldest one becomes
    /// invalid.
    /// </summary>
    public string NewSecretValue()
    {
        lock (unusedValues)
        {
            if (unusedValues.Count == MaxUnused) unusedValues.RemoveAt(0);
            string value = world.NewSecretText();
            unusedValues.Add(value);
            return value;
        }
    }

    /// <returns>False if the form was sent before, or doesn't come from one of the server's pages.</returns>
    public bool TryToUse(Request request) => TryToUse(request.Field(FieldName));

    public bool TryToUse(string? value)
    {
        lock (unusedValues) return value != null && unusedValues.RemoveAll(unused => World.AreSameSecrets(unused, value)) > 0;
    }
}
