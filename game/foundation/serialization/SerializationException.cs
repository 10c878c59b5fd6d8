/*
 * Defines errors that tell where they were created. The compiler fills in file and line at each
 * new expression that leaves them out, and the base class puts them into the message, without the
 * folder.
 */
using System.Runtime.CompilerServices;

namespace Wemble.Foundation.Serialization;

/// <summary>An exception whose message names the source file and line that threw it.</summary>
public abstract class SerializationException(string file, int line, Exception? cause = null)
    : Exception($"An exception occurred in {Path.GetFileName(file)} at line {line}.", cause);

public sealed class ObjectIsNotSerializable([CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    : SerializationException(file, line);

/// <summary>
/// The cause becomes the InnerException, so its own message and stack trace are kept.
/// </summary>
public sealed class SerializeFailed(Exception cause, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    : SerializationException(file, line, cause);

public sealed class DeserializeFailed(Exception cause, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    : SerializationException(file, line, cause);
