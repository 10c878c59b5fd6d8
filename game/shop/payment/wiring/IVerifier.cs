namespace Wemble.Shop;

public interface IVerifier
{
    Task<bool> Verify(string serializedPayload);
}
