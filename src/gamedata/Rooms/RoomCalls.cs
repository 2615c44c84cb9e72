using KXFrameWork.Rpc;

namespace RV58.Server.Shared;

/// <summary>Runs the calls that came from the other end of a room's link. They reach this one class, whatever they name.</summary>
public sealed class RoomCalls
{
    private readonly TolvarContext context;

    public RoomCalls(Type service)
    {
        context = new("Room" + service.Name, link: false, cleanPluginMode: true, readyToServe: false);
        context.MContext.AddAssemblies("Room", typeof(RoomInfo).Assembly, typeof(ClientTeamInfo).Assembly);
        context.ScanType(service);
    }

    /// <summary>A call that fails is logged; the next ones may still succeed.</summary>
    public void Run(MethodMessage message, object target, IKXLogger logger)
    {
        var answer = PackedMethodExecutor.Invoke(message.Data, target, oc: context);
        if (answer.Code != ErrorCode.Success)
            logger.Error("房间收到的方法[{0}]调用失败 {1} {2}", answer.Runner, answer.Code, answer.Text);
        else if (answer.Result.HasValue)
            throw new AppCodeBugException("方法[{0}]不是void".f(answer.Runner));
    }
}
