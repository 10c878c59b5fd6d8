namespace Wemble.Desktop;

/// <summary>This machine can't show the game; the message tells the player why and what helps.</summary>
sealed class NoWindowException(string message) : Exception(message);
