namespace Wemble.Ui;

/// <summary>A language with the picture or template that is used in it.</summary>
/// <param name="address">The name of the picture, or the path of the template.</param>
public readonly record struct MatchedAddresses(string languageName, string address);
