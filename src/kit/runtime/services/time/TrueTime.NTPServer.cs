/*
 * Asks one time server over UDP and turns its answer into a UTC time. GetTime sends the request
 * through Exchange and reads the answer with TimeIn. A network failure or an unusable answer is
 * logged and becomes null, so that the caller can go on to another server. Of the address and the
 * port, only the URL is serialized.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Zentro;

public sealed partial class TrueTime
{
    /// <summary>A time server, which is asked with the protocol SNTP (RFC 4330).</summary>
    public sealed class NTPServer : ISerializable
    {
        const int PacketSize = 48;
        const byte ClientOfVersion3 = 0x1B;
        const int ServerMode = 4;
        const int TransmitTimeAt = 40;
        const int TimeoutMilliseconds = 3000;

        static readonly DateTime Epoch = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

        public string? URL;

        public int Port { get; init; } = 123;

        /// <summary>Asks the server for the time, and blocks the thread until it answers. Returns null if it doesn't.</summary>
        public DateTime? GetTime()
        {
            if (string.IsNullOrEmpty(URL))
                return null;

            try
            {
                return TimeIn(Exchange(URL));
            }
            catch (Exception failure) when (failure is SocketException or InvalidDataException or ArgumentException)
            {
                Log.Exception(failure, $"asking {URL} for the time");
                return null;
            }
        }

        public void Serialize(Writer writer) => writer.Write("URL", URL);

        public void Deserialize(Reader reader) => reader.Read("URL", ref URL);

        static DateTime TimeIn(byte[] answer)
        {
            // A short answer counts as stamp 0. The check below then rejects it before it reads
            // answer[0], which an empty array doesn't have.
            var stamp = answer.Length < PacketSize ? 0 : BinaryPrimitives.ReadUInt64BigEndian(answer.AsSpan(TransmitTimeAt));
            if (stamp == 0 || (answer[0] & 7) != ServerMode)
                throw new InvalidDataException("The answer tells no time.");

            var (seconds, fraction) = ((long)(stamp >> 32), (long)(uint)stamp);
            // The server sends the seconds as 32 bits, which start again from 0 in February 2036.
            if (seconds < 1L << 31)
                seconds += 1L << 32;
            // The fraction counts in units of 1/2^32 second: 2^31 * 1000 >> 32 gives 500 ms. The
            // product stays below 2^42, so it can't overflow.
            return Epoch.AddMilliseconds(seconds * 1000 + (fraction * 1000 >> 32));
        }

        byte[] Exchange(string host)
        {
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            // Without this limit, a lost datagram would block Receive forever. The limit doesn't
            // cover the name lookup below.
            socket.ReceiveTimeout = TimeoutMilliseconds;
            socket.Connect(Dns.GetHostAddresses(host, AddressFamily.InterNetwork), Port);

            var packet = new byte[PacketSize];
            packet[0] = ClientOfVersion3;
            socket.Send(packet);
            // The answer overwrites the request in the same buffer. Only the received bytes are
            // returned, so that TimeIn can notice a short answer.
            return packet[..socket.Receive(packet)];
        }
    }
}
