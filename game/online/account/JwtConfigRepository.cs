namespace Wemble.Online;

public enum ServerDomain { Wemble = 0, Drusk = 1 }
public enum ServerEnvironment { Production = 0, Stage = 1 }

/// <summary>The address of the main server, and how long the game tries to reach it. The file is in content/data/JWT.</summary>
public sealed class JwtConfigRepository : CachingAbTestable<JwtConfigRepository>
{
    public JwtServerConfig _jwtServerConfig = new();
    public WembleServerCommunicationConfig wembleServerCommunicationConfig = new();

    public override string GetKey() => "JWT-config-key";
}

public sealed class JwtServerConfig
{
    public int jwtInitializationTimeoutInSec;  // after this time nobody waits for the connection any longer
    public int maxTryCount;
    public float tryingTimeoutDurationSeconds;  // after this time the game stops trying to connect
    public bool isJwtActive;  // whether the game signs in at the main server
    public string urlPrefix = "", urlSuffix = "";
    public int versionNumber;
}

public sealed class WembleServerCommunicationConfig
{
    public ServerDomain serverDomain;
    public ServerEnvironment serverEnvironment;
}
