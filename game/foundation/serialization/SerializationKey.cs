namespace Wemble.Foundation.Serialization;

/// <summary>SAVE: under these letters the map keeps what an element has: animation, claim, movement, rotation, variation, visibility.</summary>
public enum SerializationKey { A, Cl, M, R, V, Vi }
