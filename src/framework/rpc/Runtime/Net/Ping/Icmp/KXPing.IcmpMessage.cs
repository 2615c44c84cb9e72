using System.Buffers.Binary;
using System.Net.NetworkInformation;

namespace MLib;

public sealed partial class KXPing
{
    /// <summary>Type, code, checksum, identifier, sequence, and data behind that.</summary>
    public sealed class IcmpMessage
    {
        internal const int HeaderSize = 8;
        private const int ChecksumAt = 2;
        private const int IdentifierAt = 4;
        private const int SequenceAt = 6;

        private readonly byte[] bytes;

        public IcmpMessage(byte type, byte code, ushort identifier, ushort sequence, byte[] data)
        {
            bytes = new byte[HeaderSize + data.Length];
            (bytes[0], bytes[1]) = (type, code);
            BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(IdentifierAt), identifier);
            BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(SequenceAt), sequence);
            data.CopyTo(bytes, HeaderSize);
            BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(ChecksumAt), ComputeChecksum(bytes));
        }

        /// <summary>Copies a part of a packet.</summary>
        public IcmpMessage(byte[] bytes, int offset, int size) => this.bytes = bytes.SliceG(offset, size);

        public byte Type => bytes[0];
        public byte Code => bytes[1];
        public ushort Identifier => BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(IdentifierAt));
        public ushort Sequence => BinaryPrimitives.ReadUInt16LittleEndian(bytes.AsSpan(SequenceAt));
        public byte[] Data => bytes.SliceG(HeaderSize);
        public byte[] GetBytes() => bytes;

        public IPStatus IPStatus => ((IcmpV4Type)Type, (IcmpV4Code)Code) switch
        {
            (IcmpV4Type.ICMP4_ECHO_REPLY or IcmpV4Type.ICMP4_ECHO_REQUEST, _) => IPStatus.Success,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_NET) => IPStatus.DestinationNetworkUnreachable,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_HOST) => IPStatus.DestinationHostUnreachable,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_PROTOCOL) => IPStatus.DestinationProtocolUnreachable,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_PORT) => IPStatus.DestinationPortUnreachable,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_FRAG_NEEDED) => IPStatus.BadOption,
            (IcmpV4Type.ICMP4_DST_UNREACH, IcmpV4Code.ICMP4_UNREACH_SOURCEROUTE_FAILED) => IPStatus.BadRoute,
            (IcmpV4Type.ICMP4_SOURCE_QUENCH, _) => IPStatus.SourceQuench,
            (IcmpV4Type.ICMP4_TIME_EXCEEDED, 0) => IPStatus.TimeExceeded,
            (IcmpV4Type.ICMP4_TIME_EXCEEDED, (IcmpV4Code)1) => IPStatus.TtlReassemblyTimeExceeded,
            (IcmpV4Type.ICMP4_PARAM_PROB, _) => IPStatus.ParameterProblem,
            _ => IPStatus.Unknown,
        };

        /// <summary>Makes the sum of all 16-bit words, this one included, 0xFFFF. High byte first.</summary>
        public static ushort ComputeChecksum(byte[] data)
        {
            uint sum = 0;
            for (var i = 0; i < data.Length; i++)
                sum += i % 2 == 0 ? (uint)data[i] << 8 : data[i];
            while (sum > ushort.MaxValue)
                sum = (sum & ushort.MaxValue) + (sum >> 16);
            return (ushort)~sum;
        }
    }
}
