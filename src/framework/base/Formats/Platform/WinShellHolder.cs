namespace KXFrameWork.Common;

public static class WinShellHolder
{
    public static void OpenIf(string file) => Solo<IWinShell>.One?.Open(file);
}
