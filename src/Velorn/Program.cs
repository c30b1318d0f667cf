using Velorn.Engine.Desktop;

return DesktopGame.Run("Velorn", _ => { });
