namespace KXFrameWork.Interface.IOC;

/// <summary>Accessors written by hand.</summary>
public interface IKXBoostHelper
{
    void Do(KXProtoBuf.Booster booster);
}
