// 来源 类 [Rpc.Tests.Stubs.BellService] 文件[Rpc.Tests.dll]
// 自动生成的代码，编辑无用，如有编译问题请找Merrow
#nullable disable
using KXFrameWork.Common;
using KXFrameWork.Rpc;
using MLib;
using System;
using System.Collections.Generic;
using System.Threading.Tasks;

namespace Rpc.Tests.Stubs;

public partial struct BellApi : IServiceWrapper
{
    /// <summary>
    /// Has to be set before a call is made, since a default BellApi holds null here. The packers
    /// below are static and need no client.
    /// </summary>
    public IRpcClient RpcClient { get; set; }

    /// <summary>
    /// The values in members travel beside the arguments and fill injected properties such as
    /// Token. The short name comes from KXSMethod.
    /// </summary>
    public Task<string> Ring(int times, List<string> names, params object[] members) =>
        RpcClient.Expect<string>().CallAsync2("Ring", times, names, new CallDetail(0), members: members);
    /// <summary>
    /// KXSMethodLong puts the class before the name. The 2 has to match the method's KXSQueued(2),
    /// as a service turns down a call on another queue.
    /// </summary>
    public Task Stop(params object[] members) =>
        RpcClient.CallAsync0("BellService.Stop", new CallDetail(2), members: members);
    /// <summary>
    /// The name is the address given in KXSAddressable, not that of the method. A null pitch is a
    /// valid argument, and the result can be null too.
    /// </summary>
    public Task<int?> Tune(int? pitch, params object[] members) =>
        RpcClient.Expect<int?>().CallAsync1("bell/tune", pitch, new CallDetail(0), members: members);

    public static partial class BytesPacker
    {
        /// <summary>
        /// Packs the same name and arguments as the call above but returns the bytes instead of
        /// sending them, for callers that bring their own transport. The name in tolvar can say
        /// which context is to run the call.
        /// </summary>
        public static byte[] Ring(int times, List<string> names, ReadOnlySpan<object> members = default, CallInfoReadableConfig cirConfig = null, string tolvar = null) =>
            MethodPacker.Expect<string>.Serialize("Ring", times, names, members, cirConfig, tolvar);
        public static byte[] Stop(ReadOnlySpan<object> members = default, CallInfoReadableConfig cirConfig = null, string tolvar = null) =>
            MethodPacker.Void.Serialize("BellService.Stop", members, cirConfig, tolvar);
        public static byte[] Tune(int? pitch, ReadOnlySpan<object> members = default, CallInfoReadableConfig cirConfig = null, string tolvar = null) =>
            MethodPacker.Expect<int?>.Serialize("bell/tune", pitch, members, cirConfig, tolvar);
    }

    public static partial class StreamPacker
    {
        /// <summary>
        /// Same call as in BytesPacker, written to a pooled stream instead of an array of its own.
        /// </summary>
        public static KXPooledMemStream Ring(int times, List<string> names, ReadOnlySpan<object> members = default, CallInfoReadableConfig cirConfig = null, string tolvar = null) =>
            MethodPacker.Expect<string>.CreateStream("Ring", times, names, members, cirConfig, tolvar);
        public static KXPooledMemStream Stop(ReadOnlySpan<object> members = default, CallInfoReadableConfig cirConfig = null, string tolvar = null) =>
            MethodPacker.Void.CreateStream("BellService.Stop", members, cirConfig, tolvar);
        public static KXPooledMemStream Tune(int? pitch, ReadOnlySpan<object> members = default, CallInfoReadableConfig cirConfig = null, string tolvar = null) =>
            MethodPacker.Expect<int?>.CreateStream("bell/tune", pitch, members, cirConfig, tolvar);
    }
}
