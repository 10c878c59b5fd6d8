using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>Fonts come as packages, named in <c>package.json</c>; they are restored when a build first needs them.</summary>
sealed class NodePackages(BuildContext context)
{
    readonly Lock restoring = new();
    BuildException? failure;
    readonly Lazy<JsonElement> locked = new(() => JsonDocument.Parse(context.Read("package-lock.json")).RootElement.GetProperty("packages"));

    /// <summary>What the lock file pins: the same text means the same files. Null for a package that it doesn't know.</summary>
    public string? Version(string package) =>
        locked.Value.TryGetProperty($"node_modules/{package}", out var entry) ? entry.GetProperty("integrity").GetString() : null;

    public byte[] Read(string package, string file)
    {
        string path = Path.Combine(context.Content, "node_modules", package, file);
        lock (restoring)
            if (!File.Exists(path)) RestoreOnce();
        return File.Exists(path) ? File.ReadAllBytes(path) : throw new BuildException($"The package {package} holds no file {file}: look into content/node_modules for its name.");
    }

    void RestoreOnce()
    {
        if (failure != null) throw failure;
        try { Restore(); }
        catch (BuildException e)
        {
            failure = e;
            throw;
        }
    }

    void Restore()
    {
        Console.WriteLine("Restoring fonts ...");
        var npm = OperatingSystem.IsWindows() ? new ProcessStartInfo("cmd.exe", "/c npm ci") : new ProcessStartInfo("npm", "ci");
        foreach (string option in (string[])["--ignore-scripts", "--no-audit", "--no-fund", "--loglevel=error"]) npm.Arguments += $" {option}";
        npm.WorkingDirectory = context.Content;
        npm.RedirectStandardError = true;
        try
        {
            using var process = Process.Start(npm)!;
            string problem = process.StandardError.ReadToEnd();
            process.WaitForExit();
            if (process.ExitCode != 0)
                throw new BuildException($"The fonts could not be restored. Connect to the internet for the first build, then build again. npm says: {problem.Split('\n')[0]}");
        }
        catch (Win32Exception)
        {
            throw new BuildException("Node.js is missing: install it (version 20 or later, with npm) and build again. It brings the fonts.");
        }
    }
}
