// 来源 类 [Rpc.Tests.Stubs.BellNews] 文件[Rpc.Tests.dll]
// 自动生成的代码，编辑无用，如有编译问题请找Merrow
#nullable disable
using KXFrameWork.Common;
using KXFrameWork.Rpc;
using MLib;
using System;
using System.Threading.Tasks;

namespace Rpc.Tests.Stubs;

public static class BellApi_Ext_BellNews
{
    public static Task Heard(this BellApi api, string bell, params object[] members) =>
        api.RpcClient.CallAsync1("Heard", bell, CallDetail.Main, members: members);
}
