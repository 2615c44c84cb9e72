/*
 * Packs battle commands into byte arrays, one method for each command. Every method hands
 * MethodPacker.Void a fixed call name, then its own arguments in declared order, then members,
 * streamInfo and tolvar. Nothing is kept between calls, and nothing is sent here: the caller has
 * to pass the bytes on. StreamPacker holds the same commands under the same names, so a changed
 * name or argument list has to be changed in both.
 */
using KXFrameWork.Rpc;

namespace RV58.ServerAPI;

public static partial class SPvpBattleServerAPI
{
    /// <summary>Each call as bytes.</summary>
    public static class BytesPacker
    {
        /// <summary>
        /// The name on the wire starts with SPvpBattleServerAgent, not with this class's name, and
        /// is a literal: renaming the C# method leaves the call as it was.
        /// </summary>
        public static byte[] ClientOnly(int tid, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.ClientOnly", tid, members, streamInfo, tolvar);

        /// <summary>
        /// No arguments of its own; members defaults to an empty span, so a bare call packs the
        /// name and the three trailing defaults.
        /// </summary>
        public static byte[] StopBattle(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.StopBattle", members, streamInfo, tolvar);

        /// <summary>
        /// Takes tid but no uid, unlike the card commands below.
        /// </summary>
        public static byte[] AutoBattle(int tid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.AutoBattle", tid, data, members, streamInfo, tolvar);

        /// <summary>
        /// tid and uid are both ints, so swapping them still compiles; keep the order.
        /// </summary>
        public static byte[] CancelPlayCard(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.CancelPlayCard", tid, uid, data, members, streamInfo, tolvar);

        /// <summary>
        /// data goes to the packer as it is; its format isn't checked here.
        /// </summary>
        public static byte[] CastAoyi(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.CastAoyi", tid, uid, data, members, streamInfo, tolvar);

        /// <summary>
        /// Packed under a name of its own, apart from the role variant, though both take the same
        /// arguments; the name alone tells them apart.
        /// </summary>
        public static byte[] ConfirmCardTargetPos(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.ConfirmCardTargetPos", tid, uid, data, members, streamInfo, tolvar);

        public static byte[] ConfirmCardTargetRole(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.ConfirmCardTargetRole", tid, uid, data, members, streamInfo, tolvar);

        public static byte[] DoQuit(ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.DoQuit", members, streamInfo, tolvar);

        /// <summary>
        /// The preview differs from ConfirmCardTargetPos only by its call name, so a wrong literal
        /// would turn one into the other without a compile error.
        /// </summary>
        public static byte[] PreviewCardTargetPoint(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.PreviewCardTargetPoint", tid, uid, data, members, streamInfo, tolvar);

        public static byte[] TryPlayCard(int tid, int uid, string data, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("SPvpBattleServerAgent.TryPlayCard", tid, uid, data, members, streamInfo, tolvar);
    }
}
