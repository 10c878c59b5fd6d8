namespace Wemble.Host;

/// <summary>A file of a download, as the catalogue lists it.</summary>
/// <param name="path">Its name in the content; never one on the disk.</param>
public sealed record PackFile(string path, long size, string sha256);
