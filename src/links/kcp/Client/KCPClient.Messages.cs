/*
 * Handles what arrives from the server over KCP, from the datagram to the application's callback.
 * TakeDatagram sorts out foreign datagrams, feeds the engine and takes out each message that is
 * complete; TakeMessage then acts on its type and on the link's status. A handshake answer leads
 * to Connected or to an orderly close, and data is delivered only while connected. Malformed
 * messages and exceptions from callbacks leave as a LinkEndedException, which carries the status
 * to end with.
 */
using System.Buffers;
using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Text;

namespace KXFrameWork.Net;

// What the server says.
partial class KCPClient
{
    private const string NotUnderstood = "KCP输出的数据格式不对，无法UnPackKCPUpDownData。";

    private void Note(AppDataDir direction, ReadOnlySpan<byte> message)
    {
        Logs.App.Add(new(direction, DataPackUtils.SequenceOf(message), engine!.IClock, message.Length - DataPackUtils.APP_DATA_OFFSET, loop));
        Trace(direction, message);
    }

    private void TakeDatagram(byte[] data, int size, long arrived)
    {
        var valid = DataPackUtils.UnPackUDPData(data, size, out var type);
        // Handled before the checks of validity and session, which a pong need not pass. One that
        // the probe accepts raises the packet size to its own.
        if (type == UDPDataTypeTag.PONG)
        {
            if (probe?.OnPong(size) == true)
                engine!.IncUDPPacketMTUTo(size);
            return;
        }
        // Whatever is invalid or meant for another session is only counted. It doesn't renew
        // lastHeard, so it can't make a silent server seem present.
        if (!valid
            || !DataPackUtils.UnPackDecryptedUDPData2KCPDownData(data.AsSpan(0, size), out var remote, out var local)
            || local != localSession)
        {
            TrashBW.LastSize = size;
            return;
        }
        DebugInfo.RAWRecvBandwidth.LastSize = size;
        DebugInfo.UdpHeader.Recv.LastSize = DataPackUtils.KCPDOWN_DATA_OFFSET;
        lastHeard = engine!.IClock;
        var (number, waited) = (DataPackUtils.NumberOf(data), Stopwatch.GetElapsedTime(arrived));
        // The arrival time is moved to the engine's clock by subtracting the wait: at clock 5000
        // after 12 ms it is logged as 4988.
        Logs.Received.Add(new(
            (ushort)size, number, lastHeard - (uint)waited.TotalMilliseconds, sleptAt, wokeAt, lastHeard, (uint)waited.Ticks, (uint)loop));
        var segments = data.AsSpan(DataPackUtils.KCPDOWN_DATA_OFFSET, size - DataPackUtils.KCPDOWN_DATA_OFFSET);
        TraceDatagram("<<", segments);
        engine.Input(segments, number);

        // One datagram may complete no message or several. A negative size means that none is
        // ready.
        while (engine.PeekSize() is >= 0 and var length)
        {
            // The rented array may be longer than the message, so the length is passed along with
            // it.
            var message = ArrayPool<byte>.Shared.Rent(length);
            try
            {
                engine.Recv(message);
                TakeMessage(message, length, remote);
            }
            finally
            {
                // The array is reused from here on, so a receiver of the data has to copy what it
                // wants to keep.
                ArrayPool<byte>.Shared.Return(message);
            }
        }
    }

    private void TakeMessage(byte[] message, int length, ushort remote)
    {
        if (KCPGlobalOptions.HasBadFormat || !DataPackUtils.TryUnPackKCPUpData2AppData(message.AsSpan(0, length), out var type))
            throw new LinkEndedException(PlayerLinkStatus.DataError, NotUnderstood);
        if (KCPGlobalOptions.HasBadType)
            type = (KCPUpDataTypeTag)7;
        var size = length - DataPackUtils.APP_DATA_OFFSET;
        DebugInfo.AppData.Recv.LastSize = size;
        DebugInfo.KCPUpHeader.Recv.LastSize = DataPackUtils.APP_DATA_OFFSET;
        // Noted before it is acted on, so the log also has the message whose handling ends the
        // link.
        Note(AppDataDir.RECV, message.AsSpan(0, length));
        switch (type)
        {
            case KCPUpDataTypeTag.APP:
                Deliver(message, DataPackUtils.APP_DATA_OFFSET, size);
                break;
            case KCPUpDataTypeTag.APPZIPPED:
                using (var data = DataPackUtils.UnzipAppData(message, DataPackUtils.APP_DATA_OFFSET, size)
                    ?? throw new LinkEndedException(PlayerLinkStatus.DataError, "KCP输出的APPZIP数据解压错误"))
                    Deliver(data.Data!, 0, data.Size);
                break;
            case KCPUpDataTypeTag.HANDSHAKE2:
                remoteSession = remote;
                // A repeated answer still updates the session but is otherwise ignored, so the
                // handshake is completed only once.
                if (Status == PlayerLinkStatus.InConnect)
                    TakeAnswer(message, DataPackUtils.APP_DATA_OFFSET, size);
                break;
            // The server closes first: the link goes straight to Closing2 and replies with a close
            // of its own.
            case KCPUpDataTypeTag.CLOSE when Status.IsClosable():
                EnterClosing2();
                SendOwn(DataPackUtils.GetCloseSB(NextSequence()));
                break;
            case KCPUpDataTypeTag.CLOSE:
                // Here the client's close went out before, so the server's is the reply to it and
                // gets none.
                if (Status == PlayerLinkStatus.Closing1)
                    EnterClosing2();
                break;
            default:
                throw new LinkEndedException(PlayerLinkStatus.DataError, "KCP输出的数据格式不对：kcpUpDataType不对。");
        }
    }

    private void Deliver(byte[] data, int offset, int size)
    {
        // Data that comes before the handshake is done, or after closing began, is dropped.
        if (Status == PlayerLinkStatus.Connected)
            Call("调用RecvData过程出现异常。RecvData实现者BUG。", () => RecvData?.Invoke(this, data, offset, size));
    }

    /// <summary>Whether the server accepts; the client's address, with its length; what the room says.</summary>
    private void TakeAnswer(byte[] data, int offset, int size)
    {
        // One byte for acceptance and four for the address's length. Of 30 bytes, 25 are left for
        // address and room data; an address of 14 puts the room data 19 bytes in, 11 bytes long. A
        // length above what is left is rejected before it is cast to int.
        const int Fixed = 1 + sizeof(int);
        if (size < Fixed
            || BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(offset + 1)) is var address && address > size - Fixed)
            throw new LinkEndedException(PlayerLinkStatus.DataError, NotUnderstood);
        var accepted = data[offset] != 0;
        ClientEndPoint = Encoding.ASCII.GetString(data, offset + Fixed, (int)address);
        offset += Fixed + (int)address;
        size -= Fixed + (int)address;

        if (!accepted)
        {
            // The refusal is entered before the event, so handlers run under that status. Only
            // then does the orderly close begin.
            Enter(PlayerLinkStatus.ConnectRefused);
            Call("调用RefusedEvent出现异常，退出Link。", () => RefusedEvent?.Invoke(this, data, offset, size));
            CloseInOrder();
            return;
        }
        var agreed = true;
        // Without a validator the answer counts as agreed.
        Call("调用 HandShakeValidator 出现异常。", () => agreed = validator?.Invoke(data, offset, size) ?? true);
        if (!agreed)
        {
            Enter(PlayerLinkStatus.ConnectAbandoned);
            CloseInOrder();
            return;
        }
        SendOwn(DataPackUtils.GetHandShakeData3(this, NextSequence()));
        DebugInfo.ConnectedTime = DateTime.UtcNow;
        Enter(PlayerLinkStatus.Connected);
        // Not awaited: the probe runs beside the link, and its pongs come back through
        // TakeDatagram.
        if (KCPGlobalOptions.EnableMTUPing && IPEndPoint.TryParse(ClientEndPoint, out var replyTo))
            _ = Probe(replyTo);
    }

    /// <summary>
    /// Begins a close from this end. The server's own close, seen in TakeMessage, then leads to
    /// Closing2.
    /// </summary>
    private void CloseInOrder()
    {
        Enter(PlayerLinkStatus.Closing1);
        SendOwn(DataPackUtils.GetCloseSB(NextSequence()));
    }

    private void EnterClosing2()
    {
        closedAt = engine!.IClock;
        Enter(PlayerLinkStatus.Closing2);
    }

    /// <summary>
    /// Runs application code. An exception from it is logged and ends the link with
    /// CallbackException, keeping the first one as its cause.
    /// </summary>
    private static void Call(string failed, Action handler)
    {
        try
        {
            handler();
        }
        catch (Exception e)
        {
            logger.Error(e, failed);
            throw new LinkEndedException(PlayerLinkStatus.CallbackException, failed, e);
        }
    }
}
