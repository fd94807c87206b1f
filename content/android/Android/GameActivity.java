package com.pembo.railtots;

import android.app.NativeActivity;
import android.os.Bundle;

// The game's window. What it does is in the library libmain.so; plugins add to it behind the marks.
public class GameActivity extends NativeActivity
{
    @Override
    protected void onCreate(Bundle savedState)
    {
        super.onCreate(savedState);
        // MARK: onCreate
    }
}
