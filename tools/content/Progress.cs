using System.Diagnostics;

namespace Wemble.ContentBuilder;

/// <summary>Prints every few seconds how many items of a long job are done. A short job prints nothing.</summary>
/// <param name="what">What is counted, for the message: "levels made", for example.</param>
sealed class Progress(string what, int total)
{
    const double SecondsBetweenMessages = 3;

    readonly Stopwatch sinceLastMessage = Stopwatch.StartNew();
    int done;

    /// <summary>Counts one more finished item. Any thread may call it.</summary>
    public void CountOne()
    {
        lock (sinceLastMessage)
        {
            done++;
            if (sinceLastMessage.Elapsed.TotalSeconds < SecondsBetweenMessages) return;
            Console.WriteLine($"Content: {done} of {total} {what}.");
            sinceLastMessage.Restart();
        }
    }
}
