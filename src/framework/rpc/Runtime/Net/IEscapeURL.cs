namespace KXFrameWork.Interface.IOC;

public interface IEscapeURL : ISolo
{
    string Escape(string text);
}
