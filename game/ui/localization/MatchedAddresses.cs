namespace Wemble.Ui;

/// <summary>What one language has in place of another's: the name of a picture, or the path of a template.</summary>
public readonly record struct MatchedAddresses(string languageName, string address);
