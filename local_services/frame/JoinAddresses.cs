using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;

namespace Wemble.LocalServices;

/// <summary>
/// Finds the addresses at which games on other machines can reach this server. The server prints them when it starts, so that the host can
/// tell the players.
/// </summary>
static class JoinAddresses
{
    /// <param name="listening">The address at which the server listens.</param>
    /// <param name="certificate">Names that aren't in this certificate are left out, because games refuse them.</param>
    public static IEnumerable<Uri> For(Uri listening, X509Certificate2? certificate)
    {
        // A server that listens at 0.0.0.0 accepts requests at all addresses of the machine, but 0.0.0.0 itself can't be called.
        bool listensEverywhere = IPAddress.TryParse(listening.Host.Trim('[', ']'), out var host)
            && (host.Equals(IPAddress.Any) || host.Equals(IPAddress.IPv6Any));
        string[] names = listensEverywhere ? NamesOfThisMachine() : [listening.Host];

        if (certificate != null)
        {
            // If the certificate contains none of these names, games must use its own, such as a domain name.
            string certificateName = certificate.GetNameInfo(X509NameType.DnsName, forIssuer: false);
            names = [.. names.Where(name => certificate.MatchesHostname(name)).DefaultIfEmpty(certificateName)];
        }
        return names.Select(name => new UriBuilder(listening) { Host = name }.Uri);
    }

    /// <summary>Networks with a gateway come first. The others are often those of virtual machines.</summary>
    static string[] NamesOfThisMachine() =>
    [
        .. from network in NetworkInterface.GetAllNetworkInterfaces()
           where network.OperationalStatus == OperationalStatus.Up && network.NetworkInterfaceType != NetworkInterfaceType.Loopback
           let properties = network.GetIPProperties()
           orderby properties.GatewayAddresses.Count == 0
           from address in properties.UnicastAddresses
           where address.Address.AddressFamily == AddressFamily.InterNetwork
           select address.Address.ToString(),
        Dns.GetHostName(),
    ];
}
