// 来源 类 [Rpc.Tests.Stubs.BellNews] 文件[Rpc.Tests.dll]
// 自动生成的代码，编辑无用，如有编译问题请找Merrow
#nullable disable
using KXFrameWork.Common;
using KXFrameWork.Rpc;
using MLib;
using System;
using System.Threading;
using System.Threading.Tasks;
using System.Timers;

namespace Rpc.Tests.Stubs;

public static class BellApi_Ext_BellNews
{
    /// <summary>
    /// The service's parameter members becomes members_, because the params array has that name.
    /// Both Timers are written in full, as both namespaces are imported. CallDetail.Main matches
    /// the service's queue 1.
    /// </summary>
    public static Task Heard(this BellApi api, string @event, System.Threading.Timer members_, System.Timers.Timer last, params object[] members) =>
        api.RpcClient.CallAsync3("Heard", @event, members_, last, CallDetail.Main, members: members);
}
