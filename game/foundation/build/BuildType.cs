/*
 * Names the kinds of build that BuildInfo tells apart.
 */
namespace Wemble.Foundation;

/// <summary>
/// Review comes first, so it is 0, the value of an unset field.
/// </summary>
public enum BuildType { Review, Debug, Release }
