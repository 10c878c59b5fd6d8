namespace Wemble.Foundation;

/// <summary>The store that a build is made for.</summary>
public enum MarketType { CafeBazaar, Google, Myket, Zarin, Hilla }
