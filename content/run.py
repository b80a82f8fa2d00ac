#!/usr/bin/env python3
"""Runs scripts one after the other, each as if it were alone. To start Python for each would take longer than most of them."""
import csv, glob, json, os, pathlib, random, re, runpy, subprocess, sys, tempfile  # what they need, read once

for script in sys.argv[1:]:
    child = os.fork()
    if not child:
        sys.argv, sys.path[0] = [script], os.path.dirname(os.path.abspath(script))
        runpy.run_path(script, run_name="__main__")
        sys.exit()
    if os.waitpid(child, 0)[1]:
        sys.exit(f"{script} failed")
