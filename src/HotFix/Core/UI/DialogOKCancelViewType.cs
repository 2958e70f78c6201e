/*
 * Chooses the pair of buttons that DialogOKCancelView.OnEnter shows.
 */
namespace HotFix.Kestrav;

public enum DialogOKCancelViewType
{
    Normal = 0,
    Ad = 1,
    QuitGame = 2,
}
