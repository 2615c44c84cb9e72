/*
 * Packs the same battle commands as BytesPacker, but through CreateStream, so the caller gets a
 * KXPooledMemStream instead of an array. Each method passes a fixed call name, its own arguments
 * in declared order, and then members, streamInfo and tolvar. The class keeps no reference to a
 * stream, so ownership goes to the caller with the return value, and a caller that fails before
 * sending has to dispose of it too. Names and argument order have to stay equal to those in
 * BytesPacker, or the two forms of one command drift apart.
 */
using KXFrameWork.Rpc;

namespace RV58.ServerAPI;

public static partial class SPvpBattleServerAPI
{
    /// <summary>Each call as a pooled stream, which the caller disposes of.</summary>
    public static class StreamPacker
    {
        /// <summary>
        /// The only command here with tid alone; a further argument would belong before members, in
        /// both packers.
        /// </summary>
        public static KXPooledMemStream ClientOnly(int tid, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.ClientOnly", tid, members, streamInfo, tolvar);

        /// <summary>
        /// Even without arguments of its own it returns a stream that has to be disposed of.
        /// </summary>
        public static KXPooledMemStream StopBattle(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.StopBattle", members, streamInfo, tolvar);

        /// <summary>
        /// The int comes before the string, as in the byte form; the packer gets them by position,
        /// without their names.
        /// </summary>
        public static KXPooledMemStream AutoBattle(int tid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.AutoBattle", tid, data, members, streamInfo, tolvar);

        /// <summary>
        /// Shares its argument list with the other commands that take a uid, so copying one means
        /// changing the literal as well as the method name.
        /// </summary>
        public static KXPooledMemStream CancelPlayCard(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.CancelPlayCard", tid, uid, data, members, streamInfo, tolvar);

        public static KXPooledMemStream CastAoyi(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.CastAoyi", tid, uid, data, members, streamInfo, tolvar);

        /// <summary>
        /// Takes the target within data, as an unparsed string; there is no separate argument for a
        /// position.
        /// </summary>
        public static KXPooledMemStream ConfirmCardTargetPos(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.ConfirmCardTargetPos", tid, uid, data, members, streamInfo, tolvar);

        public static KXPooledMemStream ConfirmCardTargetRole(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.ConfirmCardTargetRole", tid, uid, data, members, streamInfo, tolvar);

        /// <summary>
        /// SPvpMatchServerAPI has a DoQuit too; the agent's name before the dot keeps the two calls
        /// apart.
        /// </summary>
        public static KXPooledMemStream DoQuit(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.DoQuit", members, streamInfo, tolvar);

        public static KXPooledMemStream PreviewCardTargetPoint(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.PreviewCardTargetPoint", tid, uid, data, members, streamInfo, tolvar);

        /// <summary>
        /// The card isn't an argument of its own: besides tid and uid there is only data to hold
        /// it.
        /// </summary>
        public static KXPooledMemStream TryPlayCard(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("SPvpBattleServerAgent.TryPlayCard", tid, uid, data, members, streamInfo, tolvar);
    }
}
