namespace Wemble.Shop;

public interface IVerifier
{
    Task<VerificationStatus> Verify(string serializedPayload);
}

public enum VerificationStatus { VerificationSuccessFull, VerificationFailedByInternet, VerificationFailedByResult }
