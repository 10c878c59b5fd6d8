using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>
/// Reads files from npm packages, which contain the fonts. The packages are listed in <c>content/package.json</c>, and npm installs them
/// when a build first needs one.
/// </summary>
sealed class NodePackages(BuildContext context)
{
    readonly Lazy<JsonElement> packagesInLockFile = new(() =>
    {
        var lockFile = JsonDocument.Parse(context.Read("package-lock.json"));
        return lockFile.RootElement.GetProperty("packages");
    });

    /// <summary>
    /// Returns the checksum of the package in <c>package-lock.json</c>. It changes whenever the files in the package do.
    /// </summary>
    /// <returns>Null if the package isn't listed there.</returns>
    public string? ChecksumOf(string package)
    {
        if (!packagesInLockFile.Value.TryGetProperty($"node_modules/{package}", out var entry)) return null;
        return entry.GetProperty("integrity").GetString();
    }

    /// <summary>Reads a file of an npm package. If it is missing, all packages are installed first.</summary>
    public byte[] Read(string package, string file)
    {
        string path = Path.Combine(context.Content, "node_modules", package, file);
        if (!File.Exists(path)) InstallAll();
        if (File.Exists(path)) return File.ReadAllBytes(path);
        throw new BuildException($"The package {package} holds no file {file}: look into content/node_modules for its name.");
    }

    void InstallAll()
    {
        Console.WriteLine("Restoring fonts ...");
        var npm = OperatingSystem.IsWindows() ? new ProcessStartInfo("cmd.exe", "/c npm ci") : new ProcessStartInfo("npm", "ci");
        npm.Arguments += " --ignore-scripts --no-audit --no-fund --loglevel=error";
        npm.WorkingDirectory = context.Content;
        npm.RedirectStandardError = true;
        try
        {
            using var process = Process.Start(npm)!;
            string errors = process.StandardError.ReadToEnd();
            process.WaitForExit();
            if (process.ExitCode == 0) return;
            string advice = "Connect to the internet for the first build, then build again.";
            throw new BuildException($"The fonts could not be restored. {advice} npm says: {errors.Split('\n')[0]}");
        }
        catch (Win32Exception)
        {
            throw new BuildException(
                "Node.js is missing: install it (version 20 or later, with npm) and build again. It brings the fonts.");
        }
    }
}
