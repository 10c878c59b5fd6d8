namespace Wemble.Foundation.Serialization;

/// <summary>
/// The short keys under which the map stores the data of an element: animation, claim, movement, rotation, variation and visibility. SAVE:
/// don't change the names.
/// </summary>
public enum SerializationKey { A, Cl, M, R, V, Vi }
