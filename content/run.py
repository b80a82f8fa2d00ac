#!/usr/bin/env python3
"""Runs several scripts in a forked process each, as if they were started
separately. Starting Python for each would take longer than most of them need."""
import csv, glob, json, os, pathlib, random, re, runpy, subprocess, sys, tempfile  # imported once, for all scripts

for script in sys.argv[1:]:
    child = os.fork()
    if not child:
        sys.argv, sys.path[0] = [script], os.path.dirname(os.path.abspath(script))
        runpy.run_path(script, run_name="__main__")
        sys.exit()
    if os.waitpid(child, 0)[1]:
        sys.exit(f"{script} failed")
