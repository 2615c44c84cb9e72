/*
 * Sends one call over whatever plain link is alive and repeats it when that link breaks. Send uses
 * the current link or waits for a connect; the link answers through Reply or Fail. Fail sends
 * again while tries are left, and otherwise End passes the error on. The serialized input is kept
 * through all tries and let go just before the caller is told.
 */
using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.Control;

public sealed partial class RpcCliSmart
{
    /// <summary>A call that is sent until it gets an answer, or has been sent often enough.</summary>
    private sealed class Sending(
        RpcCliSmart smart, CallInfo ci, KXPooledMemStream input, bool disposeInput, ClientAdapter.RpcSimpleCallback callBack,
        ClientAdapter.RpcSimpleErrorCallback errorCallback)
    {
        /// <summary>
        /// The link of the latest try, so that Fail destroys that one and not a newer link that has
        /// replaced it.
        /// </summary>
        private ClientAdapter.IRpcClientSimple? over;
        private int retries;

        public void Send()
        {
            // Reads current once, so the link that was checked is the link that is used. It can
            // still break right after; Fail deals with that.
            if (smart.current is { Success: true, Dead: false } link && !ApplicationEventHub.IsQuiting)
                Send(link.Simple!);
            else
                SendWhenConnected().CatchAndLogFatal("MW程序编写错误, CallInnerAsync异常");
        }

        private async Task SendWhenConnected()
        {
            SubConnectResult link;
            try
            {
                link = await smart.ConnectWithRetryAsync(retries == 0 ? "调用" : "调用中断").ConfigureAwait(false);
            }
            catch (Exception e)
            {
                logger.Fatal(e, "MW程序编写错误, CallInnerAsync异常");
                End(ErrorCode.KXGeneralError_Bug, e.ToString(), default);
                return;
            }
            if (link.Success)
            {
                Send(link.Simple!);
                return;
            }
            if (smart.IsDestroyed)
                logger.Info("{0} {1} 连接已经销毁, 直接返回失败.", smart.key, ci);
            else
                logger.Error("{0} {1} 连接过程失败, 直接返回失败.", smart.key, ci);
            // A failed connect ends the call at once, whatever is left of its retries, since
            // connecting has retries of its own.
            End(ErrorCode.NotConnected, link.ErrorMsg, default);
        }

        private void Send(ClientAdapter.IRpcClientSimple link)
        {
            over = link;
            try
            {
                // The link must not dispose the input, as a later try needs it again.
                link.Call(ci, input, disposeMSAfterUse: false, Reply, Fail);
            }
            catch (Exception e)
            {
                logger.Fatal(e, "MW程序编写错误, CallInnerAsync异常");
                End(ErrorCode.KXGeneralError_Bug, e.ToString(), default);
            }
        }

        private void Reply(ReadOnlyMemory<byte> data, ReadOnlyMemory<byte> extras)
        {
            DisposeInput();
            callBack(data, extras);
        }

        private void Fail(ErrorCode ec, string? ed, ReadOnlyMemory<byte> extras, bool isAnswer)
        {
            var most = smart.props.CallRetryCount;
            // A NotConnected that came as an answer doesn't mean that this link broke, so it is
            // passed on and not sent again.
            if (ec == ErrorCode.NotConnected && !isAnswer)
            {
                // Makes the link count as dead, so that the next Send connects anew and doesn't
                // pick it again.
                over!.Destroy("连接中断");
                // With a CallRetryCount of 3 the test passes for 0, 1, 2 and 3: four repeats, five
                // sends in all. With 0 there is still one repeat.
                if (retries++ <= most)
                {
                    // Whoever has logged out waits for no answer.
                    if (!smart.IsDestroyed)
                        logger.Warn("{0} {1} 连接断开 准备重试... [{2}/{3}]", smart.key, ci, retries, most);
                    // Also right after a Destroy: no link is found then, and the call ends with
                    // NotConnected, so its caller still hears something.
                    Send();
                    return;
                }
                logger.Error("{0} {1} 连接断开, 不再重试[{2}/{3}]", smart.key, ci, retries, most);
            }
            else
                logger.Error("{0} {1} 失败, 无法重试 [{2}]{3}", smart.key, ci, ec, ed);
            End(ec, ed, extras, isAnswer);
        }

        private void End(ErrorCode ec, string? ed, ReadOnlyMemory<byte> extras, bool isAnswer = false)
        {
            DisposeInput();
            errorCallback(ec, ed, extras, isAnswer);
        }

        private void DisposeInput()
        {
            // Only if the caller gave the stream away; otherwise it remains the caller's to
            // dispose.
            if (disposeInput)
                input.Dispose();
        }
    }
}
