namespace Wemble.Desktop;

/// <summary>The game can't open its window on this machine. The message tells the player why, and what may help.</summary>
sealed class NoWindowException(string message) : Exception(message);
