using KXFrameWork.Rpc;

namespace RV58.Server.Shared;

/// <summary>Runs the calls that came from the other end of a room's link. They reach this one class, whatever they name.</summary>
public sealed class RoomCalls
{
    private readonly TolvarContext context;
    private readonly string own;

    public RoomCalls(Type service)
    {
        context = new("Room" + service.Name, link: false, cleanPluginMode: true, readyToServe: false);
        context.MContext.AddAssemblies("Room", typeof(RoomInfo).Assembly, typeof(ClientTeamInfo).Assembly);
        context.ScanType(service);
        own = service.Name + ".";
    }

    /// <summary>A call that fails is logged; the next ones may still succeed.</summary>
    public void Run(MethodMessage message, object target, IKXLogger logger)
    {
        // A path such as "this.Friend.Call" would lead to other objects.
        if (MethodPacker.ReadMethod(message.Data) is not { } method || !method.StartsWith(own, StringComparison.Ordinal))
        {
            logger.Error("房间不能调用这个方法");
            return;
        }
        var answer = PackedMethodExecutor.Invoke(message.Data, target, oc: context);
        if (answer.Code != ErrorCode.Success)
            logger.Error("房间收到的方法[{0}]调用失败 {1} {2}", answer.Runner, answer.Code, answer.Text);
        else if (answer.Result.HasValue)
            logger.Error("程序编写错误，方法[{0}]不是void", answer.Runner);
    }
}
